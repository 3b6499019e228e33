#include <doctest/doctest.h>

#include "Sheet.h"

using namespace art;

TEST_CASE("frames come back from a sheet as they went in") {
    std::vector<Frame> frames;
    unsigned n = 7;
    for (int i = 0; i < 9; i++) {
        Picture p(40 + i * 3, 60 - i * 2);
        for (int y = i; y < p.h - 2 * i; y++)
            for (int x = 2 * i; x < p.w - i; x++) {
                n = n * 1103515245 + 12345;
                for (int k = 0; k < 3; k++) p.at(x, y)[k] = std::uint8_t(n >> (8 + 4 * k));
                p.at(x, y)[3] = 255;
            }
        frames.push_back({"frame_" + std::to_string(i), p});
    }
    frames.push_back({"empty", Picture(30, 30)});
    for (const Margins margins : {Margins::Cut, Margins::Whole}) {
        const Sheet sheet = packed(frames, "x.png", margins);
        CHECK(sheet.list["texture"].text() == "x.png");
        for (const Frame& f : frames) {
            CAPTURE(f.name);
            const Value r = sheet.list["frames"][f.name];
            auto at = [&](std::size_t i) { return int(r.at(i).num()); };
            Picture back(at(6), at(7));
            over(back, crop(sheet.texture, {at(0), at(1), at(2), at(3)}), at(4), at(5));
            CHECK(back.px == f.picture.px);
        }
    }
}
