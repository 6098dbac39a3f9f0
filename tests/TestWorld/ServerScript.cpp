/*
 * Plays the same list of steps to each client. Play goes on from the client's own step until it
 * must wait for a packet or for time, and a connection, a packet or the end of a pause calls it
 * again. The position belongs to the client, while finished, complaints and heard cover all
 * clients together.
 */
#include "TestWorld/ServerScript.h"

#include "Support/Format.h"

#include <algorithm>

using namespace ServerSteps;

// Joins lambdas into one object, from which std::visit picks the one for the step's type. A type
// of step without a lambda doesn't compile.
template <typename... Fs>
struct Choice : Fs... {
    using Fs::operator()...;
};
template <typename... Fs>
Choice(Fs...) -> Choice<Fs...>;

ScriptedServer::ScriptedServer(ServerLoop& loop, NetType type, Script script, std::uint16_t port)
    : Server{loop, type, port}, m_loop{loop}, m_script{std::move(script)} {
    onConnect = [this](ScriptedClient& client) { Play(client); };
    onOther = [this](ScriptedClient& client, PacketReader in) {
        heard.emplace_back(in.at(0).bytes(in.length()));
        // A packet that comes during a pause stays in this queue until an Expect takes it.
        client.arrived.push_back({std::uint8_t(in.main()), std::uint8_t(in.sub())});
        Play(client);
    };
}

void ScriptedServer::Play(ScriptedClient& client) {
    while (!client.waiting && client.step < m_script.size()) {
        const auto& step = m_script[client.step];
        // The step isn't counted yet, so the next packet tries the same Expect again.
        if (std::holds_alternative<Expect>(step) && client.arrived.empty()) return;
        std::visit(Choice{
                       [&](const Say& say) { client.Send(say.packet, say.cutAt); },
                       [&](const Noise& noise) { client.SendNoise(noise.bytes); },
                       [&](const Key& key) {
                           client.SetKey({key.a, key.b, key.c, key.d});
                       },
                       [&](const Expect& expected) { Compare(expected, client); },
                       [&](const Wait& wait) { Pause(wait, client); },
                       [&](const Pieces& pieces) { client.pieces = pieces.size; },
                       [&](const StopReading&) { client.deaf = true; },
                       [&](const CutLine&) { client.CutLine(); },
                       [&](const HangUp&) { client.HangUp(); },
                   },
                   step);
        // Counts a client once, with its last step. A script that ends with a Wait is finished
        // when that pause begins, and an empty one never is.
        finished += ++client.step == m_script.size();
    }
}

// A wrong packet is used up as well, and the script goes on. One packet too many can therefore
// cause a complaint at each later Expect.
void ScriptedServer::Compare(const Expect& expected, ScriptedClient& client) {
    auto [main, sub] = client.arrived.front();
    client.arrived.pop_front();
    if (main != expected.main || sub != expected.sub)
        complaints.push_back(Sprintf("%d/%d came in place of %d/%d", main, sub, expected.main, expected.sub));
}

void ScriptedServer::Pause(const Wait& wait, ScriptedClient& client) {
    client.waiting = true;
    m_loop.After(wait.time, [this, &client] {
        if (std::ranges::count(clients(), &client) == 0) return; // the client has disconnected meanwhile
        client.waiting = false;
        Play(client);
    });
}
