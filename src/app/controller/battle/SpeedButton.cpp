#include "app/controller/battle/SpeedButton.h"

#include "app/controller/battle/BattleField.h"
#include "app/player/qvDataManager.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

SpeedButton::SpeedButton(BattleField& field, int limit, Hint hint) : field_(field), limit_(limit) {
    button_ = add<qvButton>(
        Vec2{0, 0}, ButtonOptions{.normalPath = "fight/speed_1.png", .quick = true, .clickCallback = [this] {
                                      choose(speed_ < limit_ ? speed_ + 1 : 1);
                                  }});
    if (hint == Hint::Arrow) {
        hint_ = place<Sprite>(*this, {45, -5}, kByMiddle, "home/ts_point_2.png");
        hint_->run(forever(seq(moveBy({0, 15}, 0.5), moveBy({0, -15}, 0.5))));
    }
    const int kept = qvDataManager::getFightTimeScale();
    choose(kept > limit ? 1 : kept);
}

void SpeedButton::choose(int speed) {
    speed_ = speed;
    qvDataManager::saveFightTimeScale(speed);
    field_.setSpeed(speed);
    button_->setNormalSprite("fight/speed_" + std::to_string(speed) + ".png");
    if (hint_) hint_->setVisible(speed < limit_);
}

}  // namespace qv
