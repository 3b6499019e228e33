#include "kit/face/FaceButton.h"
#include "kit/face/FaceStrip.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

const Page page(3, "头 像", [](Board& board) {
    Board kinds = board.panel({10, 10}, {880, 262}, "一切物品，一种头像");
    const Value faces = sample("faces");
    for (std::size_t i = 0; i < faces.size(); ++i) {
        const Vec2 at{20 + static_cast<float>(i % 8) * 106, 48 + static_cast<float>(i / 8) * 108};
        kinds.put<FaceButton>(at, faces.at(i), FaceOptions{.noTips = true, .isbox = true});
    }
    Board slots = board.panel({10, 280}, {430, 210}, "空位与锁定");
    const auto slot = [&](int place, const char* record, FaceOptions options) {
        const Vec2 at{16 + static_cast<float>(place % 4) * 102, 44 + static_cast<float>(place / 4) * 80};
        auto* face = slots.put<FaceButton>(at, Value::parse(record).value(), std::move(options));
        face->setScale(0.78f);
    };
    slot(0, R"({"type": 1, "status": 1})", {.plusSplash = true});
    slot(1, R"({"type": 3, "status": 1})", {.defaultIndex = 1, .smallPlus = SmallPlus::Corner});
    slot(2, R"({"type": 3, "status": 1, "title": "武器"})", {.defaultIndex = 2, .smallPlus = SmallPlus::UpperRight});
    slot(3, R"({"type": 4, "status": 1})", {.circle = true});
    slot(4, R"({"type": 1, "status": 2})", {});
    slot(5, R"({"type": 3, "status": 2, "title": "30级"})", {.defaultIndex = 4});
    slot(6, R"({"type": 4, "status": 2})", {.circle = true});
    slot(7, R"({"type": 20, "status": 2, "title": "三星"})", {});

    Board awards = board.panel({450, 280}, {440, 210}, "奖励：可左右滑动");
    awards.put<FaceStrip>({10, 48}, Size{420, 140}, sample("awards"), FaceStripOptions{.face = {.noTips = true}});
});

}  // namespace
}  // namespace qv::gallery
