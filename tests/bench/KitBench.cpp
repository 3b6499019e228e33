#include <GLES2/gl2.h>

#include "bench/Bench.h"
#include "engine/Engine.h"
#include "engine/Sprite.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

using namespace qv;

namespace {

// Lists whose rows hold a box and three texts, one of them on screen. Ten frames bring five new rows.
class Scrolling {
public:
    List* add(std::size_t rows) {
        List* list = engine_.stage.root().add<List>(Size{600, 600}, Rows{.height = 60, .fill = fill});
        list->show(rows);
        return list;
    }
    void tenFrames(List& list) {
        for (const auto& other : engine_.stage.root().children()) other->setAsleep(other.get() != &list);
        if (list.offset().y > -300) list.jumpToTop();
        for (int i = 0; i < 10; ++i) {
            list.setOffset(list.offset() + Vec2{0, 30});
            engine_.stage.advance(1.0 / 60);
            engine_.painter->begin(engine_.window->view(), engine_.window->place());
            engine_.stage.paint(*engine_.painter);
            engine_.painter->end();
            glFinish();
            engine_.stage.bury();
        }
    }

private:
    static void fill(Node& cell, std::size_t row) {
        cell.add<ColourBox>(Colour{32, 48, 64}, Size{50, 50});
        for (int part = 0; part < 3; ++part) {
            const std::string name = "领主" + std::to_string(row * 3 + static_cast<std::size_t>(part));
            cell.add(qvdisplay::newLabel2(name, 20))->setPosition({static_cast<float>(120 + part * 160), 30});
        }
    }

    ManualClock clock_;
    Engine engine_{clock_, {.show = Show::OffScreen}};
};

// A frame of scrolling through five hundred rows beside one through thirty: only what is in view may count.
const Bench list("list-500", [] {
    Scrolling scrolling;
    List *many = scrolling.add(500), *few = scrolling.add(30);
    Result frames = compare([&] { scrolling.tenFrames(*many); }, [&] { scrolling.tenFrames(*few); });
    frames.value /= 10;
    frames.baseline /= 10;
    return frames;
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
