#include "engine/Figure.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "engine/Painter.h"

namespace qv {

namespace {

constexpr double kSettle = 0.1;  // seconds in which one animation goes over into the next

Vec2 valueAt(const FigurePlan::Track& track, float time) {
    const auto& keys = track.keys;
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const auto& key) { return t < key.time; });
    if (next == keys.begin()) return keys.front().value;
    const FigurePlan::Key& last = next[-1];
    if (next == keys.end() || track.what == FigurePlan::What::Picture) return last.value;
    return last.value + (next->value - last.value) * ((time - last.time) / (next->time - last.time));
}

Transform placeOf(const FigurePlan::Bone& bone, Vec2 move, float turn, Vec2 scale) {
    const float angle = -(bone.turn + turn) * std::numbers::pi_v<float> / 180;
    const float sine = std::sin(angle), cosine = std::cos(angle);
    const float x = bone.scale.x * scale.x, y = bone.scale.y * scale.y;
    return {cosine * x, sine * x, -sine * y, cosine * y, bone.place.x + move.x, bone.place.y + move.y};
}

float mix(float from, float to, float share) { return from + (to - from) * share; }

}  // namespace

// Keeps the figure going. A child of its own, so that whoever stops the figure's actions does not freeze it.
class Figure::Pulse : public Node {
public:
    Pulse() {
        class Beat : public Action::Step {
            double advance(Node& node, double seconds) override {
                if (Node* figure = node.parent()) static_cast<Figure*>(figure)->advance(seconds);
                return -1;
            }
            double length() const override { return std::numeric_limits<double>::infinity(); }
            std::unique_ptr<Step> clone() const override { return std::make_unique<Beat>(*this); }
        };
        run(Action(std::make_unique<Beat>()));
    }
};

Figure::Figure(std::string_view folder) {
    if (FigurePlans* plans = FigurePlans::find()) plan_ = plans->load(folder);
    if (!plan_) return;
    if (!plan_->skins.empty()) skin_ = &plan_->skins.front().second;
    pose_ = {std::vector<BonePose>(plan_->bones.size()), std::vector<SlotPose>(plan_->slots.size())};
    places_.resize(plan_->bones.size());
    add<Pulse>();
}

void Figure::setSkin(std::string_view name) {
    if (const FigurePlan::Skin* skin = plan_ ? plan_->skin(name) : nullptr) skin_ = skin;
}

void Figure::play(int track, std::string_view name, bool loops) {
    const FigurePlan::Animation* animation = plan_ ? plan_->animation(name) : nullptr;
    if (!animation) return;
    if (!playing_.empty()) {
        pose();
        before_ = pose_;
        settling_ = kSettle;
    }
    const auto place = std::lower_bound(
        playing_.begin(), playing_.end(), track,
        [](const Playing& playing, int wanted) { return playing.track < wanted; });
    const Playing now{track, animation, loops, 0};
    if (place != playing_.end() && place->track == track)
        *place = now;
    else
        playing_.insert(place, now);
}

void Figure::clear() {
    playing_.clear();
    settling_ = 0;
}

void Figure::onEvent(std::function<void(std::string_view)> call) {
    onEvent_ = call ? std::make_shared<const std::function<void(std::string_view)>>(std::move(call)) : nullptr;
}

void Figure::advance(double seconds) {
    settling_ = std::max(settling_ - seconds, 0.0);
    for (int last = -1;;) {  // an event may add tracks or end them
        const auto next =
            std::find_if(playing_.begin(), playing_.end(), [last](const Playing& p) { return p.track > last; });
        if (next == playing_.end()) return;
        last = next->track;
        if (!pass(last, seconds)) return;
    }
}

// Moves one track on and tells its events in their order, in every pass of a loop. An event may start something else
// on this track, end the figure, or remove it.
bool Figure::pass(int track, double seconds) {
    const Weak<Figure> self(this);
    const auto find = [this, track]() -> Playing* {
        for (Playing& playing : playing_)
            if (playing.track == track) return &playing;
        return nullptr;
    };
    Playing* now = find();
    const FigurePlan::Animation* const animation = now->animation;
    if (animation->time <= 0) return true;
    while (seconds > 0) {
        const double from = now->time, to = std::min(from + seconds, animation->time);
        if (from >= to) break;  // holds its end
        seconds -= to - from;
        now->time = to;
        for (const FigurePlan::Event& event : animation->events) {
            const bool due = (event.time > from || (event.time == 0 && from == 0)) && event.time <= to;
            if (!due || !onEvent_) continue;
            const auto tell = onEvent_;  // it may be replaced meanwhile, and keeps what it remembers
            (*tell)(event.name);
            if (!self) return false;
            now = find();
            if (!now || now->animation != animation || now->time != to) return true;
        }
        if (to >= animation->time && now->loops) now->time = 0;
    }
    return true;
}

void Figure::pose() {
    using What = FigurePlan::What;
    std::fill(pose_.bones.begin(), pose_.bones.end(), BonePose{});
    for (std::size_t i = 0; i < pose_.slots.size(); ++i) pose_.slots[i] = {plan_->slots[i].picture, 1};
    for (const Playing& playing : playing_) {
        for (const FigurePlan::Track& track : playing.animation->tracks) {
            const Vec2 value = valueAt(track, static_cast<float>(playing.time));
            const auto target = static_cast<std::size_t>(track.target);
            switch (track.what) {
                case What::Move:
                    pose_.bones[target].move = value;
                    break;
                case What::Turn:
                    pose_.bones[target].turn = value.x;
                    break;
                case What::Scale:
                    pose_.bones[target].scale = value;
                    break;
                case What::Alpha:
                    pose_.slots[target].alpha = value.x;
                    break;
                case What::Picture:
                    pose_.slots[target].picture = static_cast<int>(value.x);
                    break;
            }
        }
    }
    if (settling_ > 0) {
        const auto share = static_cast<float>(1 - settling_ / kSettle);
        for (std::size_t i = 0; i < pose_.bones.size(); ++i) {
            BonePose& bone = pose_.bones[i];
            const BonePose& old = before_.bones[i];
            bone = {
                old.move + (bone.move - old.move) * share, mix(old.turn, bone.turn, share),
                old.scale + (bone.scale - old.scale) * share};
        }
        for (std::size_t i = 0; i < pose_.slots.size(); ++i)
            pose_.slots[i].alpha = mix(before_.slots[i].alpha, pose_.slots[i].alpha, share);
    }
    for (std::size_t i = 0; i < places_.size(); ++i) {
        const FigurePlan::Bone& bone = plan_->bones[i];
        const BonePose& now = pose_.bones[i];
        places_[i] = placeOf(bone, now.move, now.turn, now.scale);
        if (bone.parent >= 0) places_[i] = places_[i].then(places_[static_cast<std::size_t>(bone.parent)]);
    }
}

const FigurePlan::Drawing* Figure::drawing(std::size_t slot, float scale) const {
    if (!skin_) return nullptr;
    const std::pair key{static_cast<int>(slot), pose_.slots[slot].picture};
    const FigurePlan::Drawing* best = nullptr;
    for (const FigurePlan::Skin* skin : {skin_, &plan_->skins.front().second}) {  // the first dresses what others lack
        const auto found = skin->find(key);
        if (found == skin->end()) continue;
        for (const FigurePlan::Drawing& drawing : found->second)
            if (!best || drawing.from <= scale) best = &drawing;
        if (best) return best;
    }
    return nullptr;
}

Rect Figure::bounds(float scale) {
    if (!plan_) return {};
    pose();
    float left = 0, low = 0, right = 0, high = 0;
    bool any = false;
    for (std::size_t i = 0; i < plan_->slots.size(); ++i) {
        const FigurePlan::Drawing* shown = drawing(i, scale);
        if (!shown) continue;
        const Rect box = places_[static_cast<std::size_t>(plan_->slots[i].bone)].box(
            cutPiece(*shown->frame, {0, 0, shown->frame->full.w, shown->frame->full.h}, shown->at).own);
        left = any ? std::min(left, box.x) : box.x;
        low = any ? std::min(low, box.y) : box.y;
        right = any ? std::max(right, box.x + box.w) : box.x + box.w;
        high = any ? std::max(high, box.y + box.h) : box.y + box.h;
        any = true;
    }
    return {left, low, right - left, high - low};
}

void Figure::draw(Painter& painter) {
    if (!plan_) return;
    pose();
    const float scale = detail_ > 0 ? detail_ : std::hypot(world().c, world().d);
    for (std::size_t i = 0; i < plan_->slots.size(); ++i) {
        const FigurePlan::Drawing* shown = drawing(i, scale);
        if (!shown || pose_.slots[i].alpha <= 0) continue;
        const Frame& frame = *shown->frame;
        const Piece piece = cutPiece(frame, {0, 0, frame.full.w, frame.full.h}, shown->at);
        Colour colour = shownColour();
        colour.a = static_cast<std::uint8_t>(static_cast<float>(colour.a) * std::min(pose_.slots[i].alpha, 1.0f));
        painter.box(
            *frame.texture, places_[static_cast<std::size_t>(plan_->slots[i].bone)].then(world()), piece.own,
            piece.spot, colour, program());
    }
}

}  // namespace qv
