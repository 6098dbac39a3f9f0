// The pictures for archery: the archer with three bows, the target, the arrow, and the flashes.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtMotions.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Subject.h"

using Art::Ink, Art::Rgb, Art::Vec;

namespace {

// Draws every picture of the archery game and hands them out as functions that ArcheryArt ties to
// file paths. DrawOf turns a pose number into two values, from which PoseOf bends the body and
// BowPictures bends the bow and pulls the string. Archer and bows go into separate files, so they
// fit together only because they share DrawOf, Poses and OnSheet, and because HandOf measures
// where the hand is in each pose. BowWindow and ArrowPictures depend on position: the index of a
// picture in its group decides what it is used as.
constexpr Size Game{692, 310};
// The part of the picture that the meadow covers. The five boards in DrawField all lie above it or
// to its right.
constexpr Rect Field{8, 29, 528, 302};
// Archer and bow files must have the same number of poses. DrawOf also counts on 26 being the last
// one, where the bow is fully lowered.
constexpr int Poses = 27;

// Takes the picture by value and moves it on. Only the page of rules at index 28 of BowWindow is
// stored without passing through here.
Image Soft(Art::Picture picture) { return {std::move(picture), Stored::Blended}; }

// At times 0 to 16 the archer draws the string, until 25 he has shot and lowers the bow, and then he waits.
struct Draw {
    // Both are shares of a full movement. At raised 1 the bow stands upright, and at raised 0
    // BowPictures tilts it by 0.9.
    float raised, pulled;
};
Draw DrawOf(int pose) {
    const auto step = static_cast<float>(pose);
    // The pull starts at 4, while the bow is still rising until 8, so the two movements overlap.
    // It is complete at 15, which leaves 16 as a moment of aiming.
    if (pose <= 16) return {Art::Smooth(0, 8, step), Art::Smooth(4, 15, step)};
    // The pull drops to 0 at once in pose 17, which is the shot. The last three poses sink evenly:
    // 24 gives 0.12, 25 gives 0.06 and 26 gives 0.
    return {pose >= 24 ? 0.06f * static_cast<float>(26 - pose) : 1 - Art::Smooth(19, 24, step), 0};
}

// ArcherPictures and HandOf both build this person, so the hand is measured on the same figure
// that is drawn.
Art::Costume Archer() {
    Art::Costume costume;
    costume.robe = Rgb(0x3F6F9A);
    costume.trim = Rgb(0xE3B660);
    costume.hair = Art::Hair::Topknot;
    costume.hat = Art::Hat::Band;
    costume.sleeve = 0.1f;
    return costume;
}

// The arm near the viewer holds the bow, and the other one pulls the string.
Art::Pose PoseOf(const Draw& draw) {
    Art::Pose pose;
    pose.thigh[0] = 0.32f, pose.thigh[1] = -0.3f;
    pose.spread = 0.16f;
    // Index 0 is the arm with the bow and follows only raised, from 0.35 to 1.47. Index 1 also
    // follows pulled: its elbow goes from 0.3 over 0.5 to 2.25 at full draw.
    pose.arm[0] = 0.35f + 1.12f * draw.raised;
    pose.elbow[0] = 0.35f - 0.3f * draw.raised;
    pose.out[0] = 0.1f;
    pose.arm[1] = 0.3f + 1.25f * draw.raised - 0.5f * draw.pulled;
    pose.elbow[1] = 0.3f + 0.2f * draw.raised + 1.75f * draw.pulled;
    pose.out[1] = 0.15f + 0.5f * draw.pulled;
    pose.twist = 0.45f * draw.raised;
    pose.lean = -0.05f * draw.pulled;
    return pose;
}

constexpr Size Sheet{330, 284};
constexpr Point Feet{194, 374}; // below the visible part
// Person and bow are drawn with this one view. A change of turn, scale or tilt for just one of
// them would pull the bow out of the hand. The turn is about 79 degrees, not quite a side view.
constexpr Art::View Look{.turn = Art::Pi * 0.44f, .scale = 3, .tilt = 0.12f, .shadow = false, .samples = 2};

// Each pose has the same sheet size and the same point for the feet, so an archer and a bow with
// equal pose numbers match when they are laid on each other.
Image OnSheet(const Art::Solid& solid) {
    Art::Canvas canvas{Sheet};
    canvas.draw(solid.draw(Look), Feet);
    return Soft(canvas.picture());
}

ByteWriter ArcherPictures() {
    ImageGroup poses;
    for (int pose = 0; pose < Poses; ++pose) {
        Art::Solid solid;
        Art::BuildPerson(solid, Archer(), PoseOf(DrawOf(pose)));
        poses.push_back(OnSheet(solid));
    }
    return GroupedImages(std::array{poses});
}

// Builds the whole person into a solid that is thrown away, just to get the grip that BuildPerson
// returns. The bow is held a third of the way from the guard to the tip.
Vec HandOf(const Draw& draw) {
    Art::Solid unseen;
    const Art::Blade grip = Art::BuildPerson(unseen, Archer(), PoseOf(draw));
    return Art::Mix(grip.guard, grip.tip, 1.f / 3);
}

// The size stretches only the height of the bow. Its bend and the way of the string are the same
// for all three bows.
ByteWriter BowPictures(std::uint32_t colour, float size) {
    ImageGroup poses;
    for (int pose = 0; pose < Poses; ++pose) {
        const Draw draw = DrawOf(pose);
        const Vec hand = HandOf(draw);
        Art::Solid solid;
        const auto wood = solid.look({.colour = Rgb(colour), .shine = 0.3f});
        const auto string = solid.look({.colour = Rgb(0xF0E4CB), .line = 0.4f});
        const float down = 0.9f * (1 - draw.raised); // how far the bow is lowered
        // A point is first turned around the grip and then moved to the hand. In the other order
        // the bow would swing around the origin of the figure.
        const auto place = Art::Shift(hand) * Art::TurnX(-down);
        constexpr int steps = 9;
        // Goes from one end of the bow at -1 through the grip at 0 to the other end at 1. The
        // square makes a curve that is flat at the grip. The ends lie at 2 - 5 = -3 at rest and at
        // 2 - 11 = -9 when fully drawn.
        const auto limb = [&](float t) {
            const float bend = (5 + 6 * draw.pulled) * t * t;
            return place({0, 2 - bend, 30 * size * t});
        };
        // Eighteen short straight pieces form the curve. The cast matters, because i / steps in
        // whole numbers would be 0 for nearly every piece.
        for (int i = -steps; i < steps; ++i)
            solid.limb(limb(static_cast<float>(i) / steps), limb(static_cast<float>(i + 1) / steps), 1.5f,
                       1.5f, wood);
        // The middle of the string moves from -4 at rest to -24 at full draw, and two straight
        // lines join it to the ends of the bow.
        const Vec nock = place({0, -4 - 20 * draw.pulled, 0});
        for (const float end : {-1.f, 1.f}) solid.limb(limb(end), nock, 0.35f, 0.35f, string);
        // The test of the pose is needed as well: in pose 24 raised is 0.12, and without it the
        // arrow that was already shot would come back.
        if (pose <= 16 && draw.raised > 0.1f) {
            solid.limb(nock, place({0, 14, 0}), 0.6f, 0.6f, solid.look({.colour = Rgb(0xB98A54)}));
            solid.limb(place({0, 14, 0}), place({0, 18, 0}), 1.4f, 0.1f,
                       solid.look({.colour = Rgb(0xA9AFBB), .shine = 1}));
        }
        poses.push_back(OnSheet(solid));
    }
    return GroupedImages(std::array{poses});
}

// The distant field behind the archer.
Art::Picture DrawField() {
    Art::Canvas canvas{Game};
    canvas.draw(Board(Game,
                      {{50, 7, 570, 23},
                       {576, 3, 646, 27},
                       {556, 40, 664, 126},
                       {556, 146, 656, 196},
                       {540, 202, 676, 300}},
                      {})
                    .picture,
                {});
    const auto meadow = Art::Block(Field.left, Field.top, Field.right, Field.bottom, 3);
    canvas.fill(meadow, [](float x, float y) {
        // Hill and mountain are heights for this column. As y grows downwards, smaller values are
        // the sky, so the mountain must be tested first: otherwise the hill would swallow the sky
        // above it.
        const float hill = 118 + 16 * std::sin(x / 70) + 10 * Art::Clouds(x / 50, 3, 3, 7);
        const float mountain = 92 - 46 * Art::Clouds(x / 90, 9, 4, 3);
        if (y < mountain)
            return Art::Mix(Rgb(0x8FC4E8), Rgb(0xF6E6C4),
                            Art::Smooth(30, 120, y + 26 * Art::Clouds(x / 60, y / 18, 4, 5)));
        if (y < hill) return Art::Mix(Rgb(0x7A93A8), Rgb(0x9FB88A), Art::Smooth(mountain, hill, y));
        // The divisor grows with y, from 5 at 120 to 8 at 300. The pattern gets wider towards the
        // viewer, which gives the meadow depth.
        const float grass = Art::Clouds(x / (3 + y / 60), y / 2, 3, 12);
        return Art::Mix(Rgb(0x9CBE62), Rgb(0x3F6A2C), Art::Smooth(hill, 300, y)) * (0.82f + 0.32f * grass);
    });
    canvas.fill(Art::Edge(meadow, 2), Art::Gilding(Field.top, Field.bottom));
    return canvas.picture();
}

template <typename Canvas>
void Rings(Canvas& canvas, float x, float y, float radius) {
    constexpr std::uint32_t colours[] = {0xF4EAD2, 0x2A2A30, 0x3F8AC4, 0xD8432E, 0xFFD24A};
    canvas.fill(Art::Disc(x, y, radius + radius / 14 + 1), Rgb(0x3A2417));
    // Paints from the largest disc to the smallest, each leaving a ring of the one before. With
    // radius 104 the discs measure 104, 83.2, 62.4, 41.6 and 20.8.
    for (int ring = 0; ring < 5; ++ring)
        canvas.fill(Art::Disc(x, y, radius * static_cast<float>(5 - ring) / 5), Rgb(colours[ring]));
}

Image Target(float radius) {
    Art::Canvas canvas{{398, 294}};
    // The legs start at the centre of the target and are drawn first, so that the rings hide their
    // upper ends.
    for (const float side : {-0.7f, 0.7f})
        canvas.fill(Art::Stroke(199, 147, 199 + side * radius, 147 + radius * 2, 3), Rgb(0x5B3421));
    Rings(canvas, 199, 147, radius);
    return Soft(canvas.picture());
}

Image Crosshair() {
    Art::Canvas canvas{{400, 300}};
    // The wide, fainter lines come first. The narrow ones cover their middle and leave 1 pixel on
    // each side as an outline.
    for (const auto& [width, ink] :
         {std::pair{3.6f, Ink{{}, 0.55f}}, std::pair{1.6f, Ink{Rgb(0xFF5A3A), 1}}}) {
        canvas.fill(Art::Edge(Art::Disc(200, 150, 13 + width / 2), width), ink);
        for (const Vec way : {Vec{1, 0}, Vec{-1, 0}, Vec{0, 1}, Vec{0, -1}})
            canvas.fill(
                Art::Stroke(200 + 7 * way.x, 150 + 7 * way.y, 200 + 20 * way.x, 150 + 20 * way.y, width),
                ink);
    }
    return Soft(canvas.picture());
}

// The way must not be {0, 0}, since it is divided by its length. Through this division {2, 0} and
// {-1, 0} give arrows of equal length.
Image Wind(Point way) {
    Art::Canvas canvas{{82, 60}};
    const auto length = std::hypot(static_cast<float>(way.x), static_cast<float>(way.y));
    const Vec to{static_cast<float>(way.x) / length, static_cast<float>(way.y) / length};
    const Vec side{-to.y, to.x};
    for (const float beside : {-11.f, 0.f, 11.f}) {
        const float reach = beside == 0 ? 22 : 14;
        const Vec from = Vec{41, 30} + side * beside - to * reach,
                  tip = Vec{41, 30} + side * beside + to * reach;
        canvas.fill(Art::Stroke(from.x, from.y, tip.x, tip.y, 1, 4), Rgb(0xBFE4FF));
        const Vec left = tip - to * 8 + side * 6, right = tip - to * 8 - side * 6;
        canvas.fill(Art::Outline({left, tip + to * 3, right}), Rgb(0xBFE4FF));
    }
    return Soft(canvas.picture());
}

ByteWriter BowWindow() {
    // All 29 places start with a small panel, so that index 6, which is not set below, holds a
    // valid picture too.
    ImageGroup images(29, Soft(Art::DrawPanel({8, 8})));
    const auto put = [&images](std::size_t first, const Art::ButtonFaces& faces) {
        for (const auto& face : faces) images[first++] = Soft(face);
    };
    Art::Canvas result{{320, 236}};
    result.draw(Art::DrawWindow({320, 236}), {});
    Rings(result, 160, 118, 104);
    images[0] = Soft(result.picture());
    Art::Canvas mark{{438, 282}};
    mark.fill(Art::Disc(219, 141, 6), Rgb(0x1A0B07));
    mark.fill(Art::Disc(219, 141, 4), Rgb(0x5AFF6A));
    images[1] = Soft(mark.picture());
    for (std::size_t bow = 0; const float radius : {14.f, 20.f, 26.f}) images[2 + bow++] = Target(radius);
    images[5] = Crosshair();
    // The order decides the index: these eight directions fill 7 to 14.
    constexpr Point winds[] = {{0, 2}, {-1, 2}, {2, 0}, {2, 2}, {0, -1}, {2, -1}, {-1, -1}, {-1, 0}};
    for (std::size_t wind = 0; const Point way : winds) images[7 + wind++] = Wind(way);
    images[15] = Soft(Art::DrawGauge({516, 12}, Rgb(0xD9A63C)));
    const auto [normal, hover, pressed, disabled] = Art::DrawButton({70, 24});
    images[16] = Soft(pressed);
    images[17] = Soft(normal);
    images[18] = Soft(hover);
    // In the order normal, disabled, pressed, under the pointer.
    for (const auto& [first, sign] : {std::pair{19u, Art::Sign::Right}, std::pair{23u, Art::Sign::Left}}) {
        // DrawButton returns normal, under the pointer, pressed and disabled, so the second and
        // the last face change places.
        const auto faces = Art::DrawButton({22, 22}, sign);
        put(first, {faces[0], faces[3], faces[2], faces[1]});
    }
    images[27] = Soft(DrawField());
    images[28] = Board({720, 420}, {{24, 60, 696, 396}},
                       {{U"射箭", {330, 20}, 20},
                        {U"可能的奖品", {60, 80}, 16},
                        {U"按住箭，对准靶子再放手。", {340, 130}, 16},
                        {U"留心风向，还有发抖的手。", {340, 170}, 16},
                        {U"点一下，关闭这一页。", {340, 340}, 14}});
    return GroupedImages(std::array{images});
}

// The arrow flies away from the viewer. After a critical hit it leaves a trail of light.
ByteWriter ArrowPictures() {
    // The order is four plain arrows, four with a trail, four golden flashes and three pale ones,
    // 15 pictures in all.
    ImageGroup images;
    constexpr Vec way{0.93f, -0.36f};
    for (const bool special : {false, true})
        for (const float length : {46.f, 34.f, 22.f, 12.f}) {
            Art::Canvas canvas{{520, 250}};
            // The arrow shrinks around its middle, so it does not jump between the pictures.
            const Vec middle{260, 125}, from = middle - way * (length / 2), to = middle + way * (length / 2);
            if (special)
                canvas.fill(Art::Stroke(from.x - way.x * 20, from.y - way.y * 20, to.x, to.y, 2, 12),
                            Ink{Rgb(0xFFD24A), 0.6f}, 6);
            canvas.fill(Art::Stroke(from.x, from.y, to.x, to.y, 3), Rgb(0x5B3421));
            canvas.fill(Art::Stroke(from.x, from.y, from.x + way.x * 8, from.y + way.y * 8, 6, 3),
                        Rgb(0xF4EAD2));
            canvas.fill(Art::Stroke(to.x - way.x * 6, to.y - way.y * 6, to.x, to.y, 5, 0.5f), Rgb(0xA9AFBB));
            images.push_back(Soft(canvas.picture()));
        }
    for (const auto& [count, colour] : {std::pair{4, 0xFFD24Au}, std::pair{3, 0xE8F6FFu}})
        for (int step = 0; step < count; ++step) {
            Art::Canvas canvas{{330, 260}};
            // Runs up to 1, with four steps over 0.25, 0.5, 0.75 and 1. The ring grows from 25.5
            // to 60 while its strength falls from 0.855 to 0.18, so even the last step is still
            // visible.
            const auto age = static_cast<float>(step + 1) / static_cast<float>(count);
            canvas.fill(Art::Edge(Art::Disc(215, 145, 14 + 46 * age), 3),
                        Ink{Rgb(colour), 0.9f * (1.2f - age)}, 4);
            for (int ray = 0; ray < 10; ++ray) {
                const float turn = static_cast<float>(ray) * Art::Pi / 5;
                const float near = 10 + 30 * age, far = 20 + 62 * age;
                canvas.fill(Art::Stroke(215 + near * std::cos(turn), 145 + near * std::sin(turn),
                                        215 + far * std::cos(turn), 145 + far * std::sin(turn), 4, 0.5f),
                            Ink{Rgb(colour), 1.2f - age}, 2);
            }
            images.push_back(Soft(canvas.picture()));
        }
    return GroupedImages(std::array{images});
}

} // namespace

Subject ArcheryArt() {
    // The functions are only stored here. Nothing is drawn until someone calls them.
    return {.pictures = {{"data\\inter\\MiniBow.dat", BowWindow},
                         {"data\\inter\\MiniBowChar.dat", ArcherPictures},
                         {"data\\inter\\MiniBowArrow.dat", ArrowPictures},
                         {"data\\inter\\MiniBowCharBow1.dat", [] { return BowPictures(0xB9A04A, 0.85f); }},
                         {"data\\inter\\MiniBowCharBow2.dat", [] { return BowPictures(0x8A4A28, 1); }},
                         {"data\\inter\\MiniBowCharBow3.dat", [] { return BowPictures(0x5A5A66, 1.15f); }}}};
}
