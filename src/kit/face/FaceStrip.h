// Faces in a row, each with a caption; it scrolls when they need more room.
//     window.content->add<FaceStrip>(Size{400, 140}, reply["award"]["list"]);
#pragma once

#include "kit/face/FaceButton.h"
#include "kit/list/List.h"

namespace qv {

struct FaceStripOptions {
    float width = 110;                                          // of one place
    float scale = 1;                                            // of the faces
    std::function<std::string(const Value& record)> caption{};  // else the thing's name, in the colour of its quality
    FaceOptions face{};
    bool middle = true;    // few faces stand in the middle
    bool swallows = true;  // off: a tap on a face counts for what lies below as well
};

class FaceStrip : public Node {
public:
    FaceStrip(Size, Value records, FaceStripOptions = {});
    void show(Value records);

private:
    void fill(Node& cell, const Value& record) const;

    FaceStripOptions options_;
    Value records_;
    List* list_;
};

}  // namespace qv
