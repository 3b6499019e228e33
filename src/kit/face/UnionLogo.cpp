#include "kit/face/UnionLogo.h"

#include "engine/Sprite.h"

namespace qv {

UnionLogo::UnionLogo(const Value& flag, const Value& logo) : flag_(add<Sprite>()), logo_(add<Sprite>()) {
    passOpacity(true);
    setFlagTexture(flag);
    setLogoTexture(logo);
    setSize(flag_->size());
    for (Sprite* part : {flag_, logo_}) part->setPosition({size().w / 2, size().h / 2});
}

void UnionLogo::setFlagTexture(const Value& flag) { flag_->setPicture("flag/flag_" + flag.text() + ".png"); }
void UnionLogo::setLogoTexture(const Value& logo) { logo_->setPicture("flag/flag_logo_" + logo.text() + ".png"); }

}  // namespace qv
