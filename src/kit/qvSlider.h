// Chooses a whole number: a bar with a knob that carries the number and snaps to its place when it is let go.
// CountPicker adds minus and plus.
#pragma once

#include <optional>
#include <string>

#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class Label;
class Sprite;

enum class SliderPhase { Tap = 1, Drag, End };  // what changed the number; at the end the knob has snapped

struct SliderOptions {
    int maxNum = 1, minNum = 0, defaultNum = 0;  // the default is kept within the limits
    Callback<int, SliderPhase> percentCallback{};
    std::optional<int> upperLimit{}, lowerLimit{};  // the knob travels on, but comes back to them at once
    bool showsNumber = true;                        // off for volumes and the like
    std::string back = "home/load_num_0.png", fill = "home/load_num_1.png", knob = "home/num_point.png";
};

class qvSlider : public Node {
public:
    explicit qvSlider(SliderOptions);

    void resetData(int maxNum, int minNum, int defaultNum);
    void setNumber(int);     // kept within the limits; these two call nobody
    void setPercent(float);  // 0 to 100
    int number() const { return number_; }
    void setEnabled(bool on) { enable_ = on; }
    bool getEnabled() const { return enable_; }

private:
    float travel() const;  // of the knob, from the slider's left end
    double shareOf(int number) const;
    int numberAt(double x) const;
    void place(double x);
    void show(int number);
    bool touchBegan(const Touch&);
    void update(SliderPhase);

    SliderOptions options_;
    Sprite *progressImg_, *iconImage_;
    Label* iconLableNumber_;
    Size progressImgSize_;
    double x_ = 0;  // a float cannot tell millions apart
    int number_ = 0;
    bool enable_ = true;
};

}  // namespace qv
