#pragma once
// People: clothes, poses, and the solid model made from both.

#include "TestWorld/ArtSolid.h"

namespace Art {

enum class Hair { Topknot, Ponytail, Buns, Long, Short, Bald };
enum class Hat { None, Straw, Scholar, Band, Helmet, Pin, Scarf };
enum class Weapon { None, Sword, Spear, Fan, Sabre, Staff, Hammer };

struct Costume {
    bool woman = false;
    Vec skin = Rgb(0xEBC29A);
    Vec hairColour = Rgb(0x2B211F);
    Vec robe = Rgb(0x8C3A2B);
    Vec trim = Rgb(0xE0B45C);
    Vec under = Rgb(0xF0E4CB);
    Vec sash = Rgb(0x3B2A3F);
    Vec trousers = Rgb(0x4A3B36);
    Vec boots = Rgb(0x33241E);
    Hair hair = Hair::Topknot;
    Hat hat = Hat::None;
    Weapon weapon = Weapon::None;
    float hem = 0.45f;   // length of the robe: 0 ends at the hip, 1 at the ankles
    float sleeve = 0.5f; // 0: tight, 1: wide
    bool armour = false;
    bool cape = false;
    float beard = 0;
    float bulk = 1;
    float height = 1;
};

// Angles in radians. Pairs are right and left. Positive values move arms, legs and elbows forward, and bend
// knees.
struct Pose {
    float thigh[2] = {0, 0};
    float knee[2] = {0.05f, 0.05f};
    float spread = 0.06f; // of the legs
    float arm[2] = {0.05f, 0.05f};
    float out[2] = {0.2f, 0.2f}; // arms to the sides
    float elbow[2] = {0.3f, 0.3f};
    float lean = 0;  // forward
    float sway = 0;  // to the right
    float twist = 0; // turns the chest to the left
    float nod = 0;
    float grip = 0.9f; // angle between the weapon and the forearm
    float swing = 0;   // turns the weapon sideways
    float drop = 0;    // how much lower than standing, for kneeling and sitting
    float rise = 0;    // height of a jump
    float fall = 0;    // 1: lies on the ground
    float step = 0;    // distance moved forward
    float flow = 0;    // moves hair and cloth backwards
};
Pose Mix(const Pose& a, const Pose& b, float t);

// Both ends of the blade in the right hand, for the arc that it leaves in the air.
struct Blade {
    Vec guard;
    Vec tip;
};

void BuildHead(Solid& solid, const Costume& costume, const Pose& pose, const Place& head);
Blade BuildPerson(Solid& solid, const Costume& costume, const Pose& pose);

} // namespace Art
