#include "app/controller/mail/ShareBrower.h"

#include "app/parts/letter/EmailDetail.h"
#include "constant/I18N.h"
#include "constant/serverApi/room.h"
#include "kit/Place.h"

namespace qv {

ShareBrower::ShareBrower(const Value& which) : PopCtrl("ShareBrower", {.size = {620, 500}}) {
    Node* content = setBackGroundType(2, {.title = I18N("报告")}).content;
    ask(serverApi::room_report_info, which, [content](const Value& data) {
        const Value blocks = data["info"]["content"];
        const Size size = content->size();
        if (blocks.present())
            place<EmailDetail>(*content, {size.w / 2, size.h / 2}, kByMiddle, blocks, Size{size.w, size.h - 10});
    });
}

}  // namespace qv
