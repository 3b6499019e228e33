// Makes the pictures, figures and sounds of the practice world.
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "Canvas.h"
#include "Emblem.h"
#include "Files.h"
#include "Store.h"
#include "Workshop.h"

namespace {

// Reads the options into a Task, hands the package folder and fonts to the drawing code, and has
// the orders from ART_DATA carried out with the recipes. The calls that set up packages, icons and
// fonts return nothing that make receives, so they have to run before it. The text of the versions
// file travels along in the task as its sources. The process ends with 2 for wrong usage, 1 when
// there are no orders or something failed, and 0 otherwise.
constexpr char kUse[] =
    "art --out DIR [--plain] [--packages DIR] [--only FAMILY …] [--sheet FILE] [--threads N] [--quiet]\n"
    "  --out       the client's resource folder; only what changed is made\n"
    "  --plain     one-colour pictures of the right size, without packages\n"
    "  --packages  the unpacked art packages (see practice/art/fetch); without them all is drawn from shapes\n"
    "  --only      families: start interface city faces things figures battle world effects sounds\n"
    "  --sheet     writes a picture of all pictures of the chosen families\n";

// Which packages there are, by version: other packages make other pictures.
std::string stampOf(const std::string& packages) {
    // A missing versions file is no error here: nothing is copied from the closed stream and the
    // stamp is empty text.
    std::ifstream in(packages + "/versions");
    std::ostringstream all;
    all << in.rdbuf();
    return std::move(all).str();
}

}  // namespace

int main(int argc, char** argv) {
    using namespace art;
    Task task;
    std::string packages, sheet;
    for (int i = 1; i < argc; ++i) {
        const std::string argument = argv[i];
        // An option that takes a value matches only when another argument follows, so a trailing
        // "--out" falls through to the usage text and exit code 2.
        const bool more = i + 1 < argc;
        if (argument == "--out" && more)
            task.out = argv[++i];
        else if (argument == "--packages" && more)
            packages = argv[++i];
        else if (argument == "--sheet" && more)
            sheet = argv[++i];
        else if (argument == "--threads" && more)
            task.threads = std::atoi(argv[++i]);
        else if (argument == "--plain")
            task.plain = true;
        else if (argument == "--quiet")
            task.quiet = true;
        else if (argument == "--only" && more) {
            while (i + 1 < argc && std::strncmp(argv[i + 1], "--", 2) != 0) task.only.emplace_back(argv[++i]);
        } else
            return std::fputs(kUse, stderr), 2;
    }
    if (task.out.empty()) return std::fputs(kUse, stderr), 2;

    usePackages(packages);
    useArtPackage(packages + "/art");
    useIcons(packages + "/icons/icons.json");
    const FontSource hei = fontSource("fonts-noto-cjk", "usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 2);
    const FontSource kai =
        fontSource("fonts-arphic-gkai00mp", "usr/share/fonts/truetype/arphic-gkai00mp/gkai00mp.ttf", 0);
    useFonts(hei.file, hei.face, kai.file, kai.face);
    task.sources = stampOf(packages);

    std::string trouble;
    const std::vector<Order> orders = readOrders(ART_DATA, trouble);
    if (orders.empty()) return std::fprintf(stderr, "art: %s\n", trouble.c_str()), 1;
    const Result result = make(orders, allRecipes(), task);
    if (!task.quiet) std::fprintf(stderr, "%d made, %d kept, %d failed\n", result.made, result.kept, result.failed);
    // Failed pictures do not stop the sheet, and the exit code counts only them, not the writing
    // of the sheet.
    if (!sheet.empty()) writeFile(sheet, pngData(contactSheet(orders, task)));
    return result.failed ? 1 : 0;
}
