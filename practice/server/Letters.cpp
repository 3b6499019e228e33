#include "practice/server/Letters.h"

namespace qv {

void put(Call& call, Value letter) {
    letter.set("mid", "m" + std::to_string(call.server.world().number("mail")));
    letter.set("sent", call.now);
    letter.set("is_new", 1);
    Value all = Value::list({letter});
    for (std::size_t i = 0; i < call.lord["mail"].size(); ++i) all.push(call.lord["mail"].at(i));
    call.lord.set("mail", all);
}

}  // namespace qv
