/*
 * Creates the tools that the features share and hands them out as references. The base
 * GameServices is copied first, since the initializers of the tools already read world, net,
 * places and the rest from it. What is made here goes through Build, which keeps it alive in
 * m_built, while travel and itemRequests are references into inhabitants. Tools take earlier ones
 * as arguments, so the order of creation follows their dependence, and the destructor goes through
 * it backwards.
 */
#include "Play/GameTools.h"

#include "Interface/Cursors.h"
#include "Play/CharacterMenu.h"
#include "Play/Chat/Chat.h"
#include "Play/Chat/ChatCommands.h"
#include "Play/Chat/EventWords.h"
#include "Play/Chat/Hearing.h"
#include "Play/Chat/ScreenTexts.h"
#include "Play/Invitations.h"
#include "Play/Items/ItemDetail.h"
#include "Play/Items/ItemMoves.h"
#include "Play/NpcServices.h"
#include "Play/PlayController.h"
#include "Play/QuestSteps.h"
#include "Play/ServerOptions.h"
#include "World/GuildMarks.h"
#include "World/Inhabitants.h"
#include "World/Landscape.h"
#include "World/Overheads.h"

// m_built has to be declared before the tools in the class: the first call comes from the
// initializer of landscape and needs a vector that already exists.
template <typename T, typename... Arguments>
T& GameTools::Build(Arguments&&... arguments) {
    // The tool has its own place on the heap, so the returned reference stays valid when m_built
    // grows. Even as shared_ptr<void> the entry remembers how to delete a T.
    const auto built = std::make_shared<T>(std::forward<Arguments>(arguments)...);
    m_built.push_back(built);
    return *built;
}

// The order must be that of the members.
GameTools::GameTools(const GameServices& given)
    : GameServices{given}, landscape{Build<Landscape>(world, fonts, places)},
      inhabitants{Build<Inhabitants>(world, net, state, places)}, travel{inhabitants.travel},
      itemRequests{inhabitants.items.requests}, marks{Build<GuildMarks>(world, net, ui.images, places)},
      overheads{Build<Overheads>(world, net, input, fonts, marks, places)}, options{Build<ServerOptions>(
                                                                                net, option, switches)},
      invitations{Build<Invitations>(ui, places, options)}, services{Build<NpcServices>(world)},
      quests{Build<QuestSteps>(net, places)}, cursors{Build<Cursors>(world.clock)},
      controller{Build<PlayController>(PlayServices{.world = world,
                                                    .travel = travel,
                                                    .net = net,
                                                    .input = input,
                                                    .ui = ui,
                                                    .cursors = cursors,
                                                    .places = places})},
      itemDetail{Build<ItemDetail>(world, net, itemRequests, ui)},
      moves{Build<ItemMoves>(ItemMoveServices{.world = world, .requests = itemRequests, .ui = ui})},
      characterMenu{Build<CharacterMenu>(places, ui, fonts, world)}, chat{Build<Chat>(ChatServices{
                                                                         .places = places,
                                                                         .world = world,
                                                                         .net = net,
                                                                         .ui = ui,
                                                                         .overheads = overheads,
                                                                         .marks = marks,
                                                                         .options = options,
                                                                         .calendar = calendar,
                                                                         .inHouse = inHouse,
                                                                         .saveOptions = saveOptions})},
      screenTexts{Build<ScreenTexts>(chat, fonts)}, eventWords{Build<EventWords>(chat)} {
    // No member refers to these two, so m_built alone keeps them. They are given chat, and being
    // built last they are gone before it is destroyed.
    Build<ChatCommands>(chat);
    Build<Hearing>(chat);
}

// The entries are removed one at a time from the back, because a vector by itself promises no
// order in which it destroys its elements.
GameTools::~GameTools() {
    while (!m_built.empty()) m_built.pop_back();
}
