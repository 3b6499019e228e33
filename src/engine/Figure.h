// A skeletal figure, such as a hero: it stands with its feet on its position and has no size of its own.
#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/FigurePlan.h"
#include "engine/Node.h"

namespace qv {

class Figure : public Node {
public:
    explicit Figure(std::string_view folder);  // such as "card_1_101/"

    bool empty() const { return !plan_; }  // its files are missing: draws nothing, bears every call
    void setSkin(std::string_view name);   // an unknown one changes nothing
    // Has it drawn as for this scale, however close one looks; 0: as for its scale on the screen.
    void setDetail(float scale) { detail_ = scale; }

    // Tracks count from 0. Several play at once; where they move the same thing, the higher one counts. An animation
    // that does not loop holds its end. What no track moves stands as it was drawn.
    void play(int track, std::string_view animation, bool loops);
    void clear();  // ends all tracks
    // What the animations say at their moments, such as "attack_frame". May end the figure.
    void onEvent(std::function<void(std::string_view event)>);

    Rect bounds(float scale = 1);  // around what shows now when drawn at this scale, in own coordinates

protected:
    void draw(Painter&) override;

private:
    class Pulse;
    struct Playing {
        int track = 0;
        const FigurePlan::Animation* animation = nullptr;
        bool loops = false;
        double time = 0;
    };
    struct BonePose {
        Vec2 move;
        float turn = 0;
        Vec2 scale{1, 1};
    };
    struct SlotPose {
        int picture = -1;
        float alpha = 1;
    };
    struct Pose {
        std::vector<BonePose> bones;
        std::vector<SlotPose> slots;
    };

    void advance(double seconds);
    bool pass(int track, double seconds);  // false once the figure is gone
    void pose();
    const FigurePlan::Drawing* drawing(std::size_t slot, float scale) const;

    FigurePlanRef plan_;
    const FigurePlan::Skin* skin_ = nullptr;
    std::vector<Playing> playing_;  // by track
    std::shared_ptr<const std::function<void(std::string_view)>> onEvent_;
    float detail_ = 0;

    Pose pose_, before_;             // before_: where the change to the present animation began
    double settling_ = 0;            // seconds until that change is over
    std::vector<Transform> places_;  // of the bones, in own coordinates
};

}  // namespace qv
