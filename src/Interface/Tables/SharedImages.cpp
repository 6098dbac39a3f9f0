/*
 * Loads a fixed table of picture sets into an image box, each under the key by which windows later
 * name its pictures. A new shared set needs only another row with its key, kind of file and path.
 */
#include "Interface/Tables/SharedImages.h"

namespace {

struct SharedSet {
    std::string_view key;
    ImageFile kind;
    std::string_view file;
};
// clang-format off
constexpr SharedSet Sets[] = {
    {"btn_log",      ImageFile::Grouped,   "data\\ext\\btn_log.dat"},
    {"msgwin",       ImageFile::Grouped,   "data\\ext\\msgwin.dat"},
    {"btn_game",     ImageFile::Grouped,   "data\\ext\\btn_game.dat"},
    {"mark_dummy",   ImageFile::List,      "data\\ext\\mark_dummy.dat"},
    {"btn_game_ex",  ImageFile::List,      "data\\ext\\btn_game_ex.dat"},
    {"btn_game_ex2", ImageFile::Grouped,   "data\\ext\\btn_game_ex2.dat"},
    {"btn_game_ex4", ImageFile::Grouped,   "data\\ext\\btn_game_ex4.dat"},
    {"gamein",       ImageFile::Interface, "data\\ext\\gamein.dat"},
    {"CommonUIBack", ImageFile::Grouped,   "data\\inter\\CommonUIBack.dat"},
    {"CommonUIBtn",  ImageFile::Grouped,   "data\\inter\\CommonUIBtn.dat"},
};
// clang-format on

} // namespace

bool LoadSharedImages(CImageBox& images) {
    bool all = true;
    // With &= the load runs even after a failure: one unreadable set spoils the result but doesn't
    // keep the later ones out.
    for (const auto& set : Sets) all &= images.Load(set.key, set.kind, set.file);
    return all;
}
