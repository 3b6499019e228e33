// What handlers are asked, and what they say: the answer's own data, messages to the player, and awards.
#pragma once

#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

#include "base/Value.h"

namespace qv {

class Server;

struct Call {
    Server& server;
    Value lord;                    // the saved record, changed in place
    Value parm;                    // the request's fields, all texts
    double now = 0;                // seconds since 1970
    Value more = Value::record();  // further fields of the reply; see also()
    std::string_view path{};       // of the request; empty: something else has happened to him
};

Value reply(std::initializer_list<std::pair<const char*, Value>> data);  // a success with these fields in `data`
Value reply(const Value& data);
Value refuse(const std::string& text);  // a failure with a short message
// Asks the player before the request of this path goes through. Absent once he has said yes.
Value askFirst(const Call&, std::string_view path, const std::string& question, const char* yes = "确 定");

// Goes out with the reply of this request, whatever the handler answers. Records are merged, lists joined.
void also(Call&, const char* field, const Value& value);
void tell(Call&, const std::string& text);                  // a short message
void tellAbove(Call&, const std::string& text);             // the same at the upper edge, clear of a battle's result
Value banner(const Value& face, const std::string& title);  // a message that stands long enough to be read
void show(Call&, const Value& message);                     // one of any kind
void showAward(Call&, const Value& faces);                  // what the player got; giving it is the caller's part
void addTo(Value shown, const Value& face);                 // another face of an award

Value paged(const std::vector<Value>& rows, const Value& page, std::size_t length);  // `list`, `page` and `page_num`
Value face(int type, int ico, const std::string& name, int sort = 1);
Value titled(const std::string& title, const Value& content);  // a line of a card or a list
Value jump(int code, const Value& parm = {});                  // a server action that leads somewhere
Value wayTo(const Value& way);                                 // by a jump's `code`, or by hand to a `target`
Value request(std::string_view path, const Value& parm = {});  // one that sends a request
Value button(const std::string& name, const Value& action, int look = 1);  // with the fields of the action

Value wishOf(const Value& parm);  // without what all requests carry

}  // namespace qv
