// Small parts that several of the guild's screens show.
#pragma once

#include <string>
#include <vector>

#include "app/parts/TextField.h"
#include "base/Value.h"
#include "kit/Callback.h"

namespace qv {

class Label;
class List;
class QVRichText;

// A field to type into. Without `changed` its owner reads the text when he needs it.
TextField* addField(Node& parent, Vec2 middle, Size, TextFieldOptions);

// Runs when another member has changed what the guild's pages show.
void onGuildNews(Scope&, std::function<void()>);

std::unique_ptr<Label> guildNameLabel(const Value& name, float width);  // a long one in two smaller lines

bool hasRight(const Value& rights, int right);  // `show_cont` of the guild's information

std::unique_ptr<QVRichText> personName(const Value& person, float size);  // `nickname`, which may bring colours

// Somebody as lists of two columns show him: portrait, name and power. `record` is his face and holds `nickname` and
// `t_atk`; the rest of the tile is for its owner.
inline constexpr Size kPersonTile{372, 120};
struct PersonOptions {
    const char* back = "home/gh_bg_m.png";
    Callback<> tapped{};
    float nameRoom = kPersonTile.w - 130;
};
Node* addPerson(Node& cell, int column, const Value& record, List& list, PersonOptions = {});

// Whoever becomes a member while this screen is open is led to his guild's page, once nothing else is on top.
void followIntoGuild(Node& screen);
void enterIfMember(const Node& screen);

void showWords(const Node& beside, const std::vector<std::string>& lines);  // until the next touch

}  // namespace qv
