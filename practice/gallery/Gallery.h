// Every widget of the game with every option, to look at and to try out, in pages between which tabs lead.
// A page fills a board; positions on it count from its upper left corner:
//     const Page buttons("按 钮", [](Board& board) { board.put({20, 20}, std::make_unique<qvButton>(…)); });
#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <typeinfo>
#include <vector>

#include "app/navigation/QVScene.h"
#include "base/Value.h"
#include "engine/Node.h"

namespace qv {
class QVRichText;
class qvTab;
}  // namespace qv

namespace qv::gallery {

class Board {
public:
    explicit Board(Node& node) : node_(node), named_(std::make_shared<std::set<std::string>>()) {}
    Node& node() { return node_; }
    Size size() const { return node_.size(); }

    template <class T>
    T* put(Vec2 fromUpperLeft, std::unique_ptr<T> part) {  // by its own upper left corner
        T* made = node_.add(std::move(part));
        made->setAnchor({0, 1});
        made->setPosition({fromUpperLeft.x, size().h - fromUpperLeft.y});
        sign(*made, typeid(*made));
        return made;
    }
    template <class T, class... A>
    T* put(Vec2 fromUpperLeft, A&&... arguments) {
        return put(fromUpperLeft, std::make_unique<T>(std::forward<A>(arguments)...));
    }
    template <class T, class... A>
    T* add(A&&... arguments) {  // wherever it places itself
        T* made = node_.add<T>(std::forward<A>(arguments)...);
        sign(*made, typeid(*made));
        return made;
    }
    void head(Vec2 fromUpperLeft, const std::string& text, float width);  // a golden heading with a line
    void note(Vec2 fromUpperLeft, const std::string& text);               // small, pale
    Board panel(Vec2 fromUpperLeft, Size, const std::string& head = {});  // a dark panel of its own

private:
    void sign(Node&, const std::type_info&);  // the first of each class gets its name

    Node& node_;
    std::shared_ptr<std::set<std::string>> named_;  // on this page
};

struct Page {
    Page(int place, std::string name, std::function<void(Board&)> build);

    int place;  // among the pages
    std::string name;
    std::function<void(Board&)> build;
};

std::vector<const Page*> pages();

class Gallery : public QVScene {
public:
    explicit Gallery(std::function<void()> close = {});
    void turnTo(int page);

private:
    void show(const Page&);

    Node* content_;
    QVRichText* title_;
    qvTab* tabs_;
};

Value sample(std::string_view name);  // records of the file samples.json

}  // namespace qv::gallery
