#include "app/mitlib/Labels.h"
#include "app/mitlib/RichTexts.h"
#include "app/view/List.h"
#include "bench/Bench.h"
#include "engine/Engine.h"
#include "engine/Sprite.h"

using namespace qv;

namespace {

// Lists whose rows hold a picture and three texts, dragged by half a row each frame.
class Scrolling {
public:
    explicit Scrolling(std::size_t rows) : engine_(clock_, {.show = Show::OffScreen}) {
        list_ = engine_.stage.root().add<List>(
            Size{600, 600}, Rows{.height = 60, .fill = [](Node& cell, std::size_t row) {
                                     cell.add<ColourBox>(Colour{32, 48, 64}, Size{50, 50});
                                     for (int part = 0; part < 3; ++part) {
                                         const int number = static_cast<int>(row) * 3 + part;
                                         cell.add(qvdisplay::newLabel2("领主" + std::to_string(number), 20))
                                             ->setPosition({static_cast<float>(120 + part * 160), 30});
                                     }
                                 }});
        list_->show(rows);
    }
    void frame() {
        if (list_->offset().y > -30) list_->jumpToTop();
        list_->setOffset(list_->offset() + Vec2{0, 30});
        clock_.advance(1.0 / 60);
        engine_.frame();
    }

private:
    ManualClock clock_;
    Engine engine_;
    List* list_;
};

// Five hundred rows against twenty: only what is in view may count.
const Bench list("list-500", [] {
    const auto measure = [](std::size_t rows) {
        Scrolling scrolling(rows);
        return milliseconds([&] { scrolling.frame(); });
    };
    return Result{.value = measure(500), .baseline = measure(20)};
});

// Two hundred texts of sixty characters with colours and a link: at most 20 ms.
const Bench rich("rich-200", [] {
    ManualClock clock;
    Engine engine(clock, {.show = Show::Nothing});
    const std::string text =
        "[color=#FFD65A]军情急报[/color]：斥候来报北境要塞守军空虚，可速取之，[color=#7CE86A]援军三日可到[/color]，"
        "[do={\"action\":2}]前往北境要塞[/do]，切勿延误，违令者按军法从事，钦此。";
    return Result{.value = milliseconds([&] {
                      for (int i = 0; i < 200; ++i)
                          qvdisplay::newRichText({400, 0}, text + std::to_string(i), {.size = 18});
                  })};
});

}  // namespace
