/*
 * Chooses the menu's entries from the grades of the chosen member and of the player: nobody acts
 * on a chief, and others can only leave when they choose themselves.
 */
#include "Guild/MemberActions.h"

std::vector<MemberAction> ActionsOn(int grade, int ownGrade, bool himself) {
    using namespace GuildGrade;
    if (grade == None || grade == Chief) return {};
    if (ownGrade != Chief && himself) return {{1118, 0, "/gleave"}};

    const bool isSubChief = grade == SubChief, isOfficer = grade == Officer;
    const auto officer = [=](int button) {
        return isOfficer ? MemberAction{button, 6, "/gunset"} : MemberAction{button, 2, "/gsetofficer"};
    };
    if (ownGrade == SubChief && !isSubChief) return {officer(1123)};
    if (ownGrade != Chief) return {};
    // For an officer, a chief gets "/gsetchief", "/gunset" and "/gban". Only a sub chief can be
    // offered "/gchief".
    std::vector<MemberAction> actions{
        isSubChief ? MemberAction{1119, 5, "/gunset"} : MemberAction{1119, 1, "/gsetchief"}, officer(1120)};
    if (isSubChief) actions.push_back({1121, 4, "/gchief"});
    actions.push_back({1122, 3, "/gban"});
    return actions;
}
