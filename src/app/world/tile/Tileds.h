// The places that only stand there: fields, the recruit point, ruins, trees, fortresses.
#pragma once

#include "app/world/tile/TiledBase.h"

namespace qv {

class TiledOther : public TiledBase {  // of a kind that this client does not know
public:
    TiledOther(const Value& cell, Node* badges);
};

class TiledRes : public TiledBase {  // also the recruit point
public:
    TiledRes(const Value& cell, Node* badges);
    Size getTextureSize() const override { return size(); }

private:
    void update() override;  // the sign of who gathers there
    Sprite* mark_ = nullptr;
};

class TiledRuIns : public TiledBase {  // and the sites of kind 5
public:
    TiledRuIns(const Value& cell, Node* badges);
    Size getTextureSize() const override { return size(); }

private:
    void update() override;
};

class TiledShu : public TiledBase {  // trees and rocks: `id` names the picture
public:
    TiledShu(const Value& cell, Node* badges);
};

class TiledYaosai : public TiledBase {  // fortresses and the wonder
public:
    TiledYaosai(const Value& cell, Node* badges);
};

}  // namespace qv
