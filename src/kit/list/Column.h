// Stacks parts downwards: most panels, tips and mails are built from their top, and know their height only then.
//     Column column(300);
//     column.add(qvdisplay::newLabel2(item["name"], 24));
//     column.skip(10);
//     column.add(std::make_unique<FaceButton>(item), AlignX::Middle);
//     scroll->inner().add(column.finish());
#pragma once

#include <memory>

#include "engine/Node.h"
#include "engine/TextLayout.h"

namespace qv {

class Column {
public:
    explicit Column(float width);

    // Below everything so far, `gap` away from it, at the left, middle or right. Gives back what was added.
    template <class T>
    T* add(std::unique_ptr<T> part, AlignX align = AlignX::Left, float gap = 0) {
        T* added = part.get();
        skip(gap);
        place(std::move(part), align);
        return added;
    }
    // On the height of the last part; the column grows no further.
    template <class T>
    T* beside(std::unique_ptr<T> part, AlignX align) {
        T* added = part.get();
        height_ -= last_;
        const float last = last_;
        place(std::move(part), align);
        height_ += std::max(0.0f, last - last_);
        last_ = std::max(last, last_);
        return added;
    }
    void skip(float height) { height_ += height; }

    float width() const { return width_; }
    float height() const { return height_; }
    std::unique_ptr<Node> finish(float leastHeight = 0);  // as large as its parts; they hang from its upper edge

private:
    void place(std::unique_ptr<Node>, AlignX);

    std::unique_ptr<Node> node_;
    Node* parts_;
    float width_, height_ = 0, last_ = 0;
};

}  // namespace qv
