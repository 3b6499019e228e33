// The right half of the equipment workshop, drawn from one answer. Each tab has its own.
#pragma once

#include "app/controller/equip/EquipFunctionCtrl.h"
#include "app/parts/hero/HeroParts.h"
#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class FaceButton;
class qvButton;

class EquipView : public Node {
public:
    explicit EquipView(EquipFunctionCtrl& page) : page_(page) { setSize(kFunctionHalf); }

    virtual Node* getTaskButton(int /*step*/) { return nullptr; }

protected:
    EquipFunctionCtrl& page_;
};

class StrengthenView : public EquipView {
public:
    StrengthenView(EquipFunctionCtrl&, const Value& card, bool shines);

    Node* getTaskButton(int step) override;

private:
    void addGains(const Value& card);
    void addCost(const Value& card);
    qvButton* addButton(float x, const char* text, bool all);

    Value bid_;
    qvButton *once_ = nullptr, *all_ = nullptr;
};

class EquipStarView : public EquipView {
public:
    EquipStarView(EquipFunctionCtrl&, const Value& data);

    Node* getTaskButton(int step) override;

private:
    void addCard(const Value& card, float x);
    void addMaterials(const Value& stuff);
    void chooseMaterials(FaceButton& place);
    void take(FaceButton& place, const Value& chosen);
    void rise();

    Value card_, chosen_ = Value::list();
    Weak<Node> chosenFace_;
    qvButton* rise_ = nullptr;
};

class GemView : public EquipView {
public:
    GemView(EquipFunctionCtrl&, const Value& card);
};

}  // namespace qv
