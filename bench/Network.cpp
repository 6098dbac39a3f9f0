// Measures how long the client needs for a packet: from a server on loopback to the handler, and for each step.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "TestWorld/Server.h"

#include <benchmark/benchmark.h>

#include <atomic>
#include <thread>

// Three benchmarks follow the same small packet over ever shorter paths: through a socket, cipher
// and handler; through framing and cipher alone; and through the dispatcher alone. Counter is the
// receiving end of the first and last, and its handler is attached before any packet can arrive.
// Silent takes the place of the log, so that writing messages does not count.
struct Silent : XLog {
    bool WriteLevel(int, std::string_view) override { return true; }
    bool WriteOnceLevel(int, int, std::string_view) override { return true; }
};
static Silent silent;

static const auto move = PacketWriter{11, 0}.u16(100).u16(200).u32(7).u8(3);

struct Counter {
    long packets = 0;
    void RecvOcharMove(PacketReader in) {
        benchmark::DoNotOptimize(in.u32());
        ++packets;
    }
};

// A server that sends as fast as it can.
static void FromSocketToHandler(benchmark::State& state) {
    CFenNetMngr net{{silent, silent}};
    Counter counter;
    CRecvRegistHandler<Counter> handlers{net.game(), counter};
    handlers.Attach({{11, 0, &Counter::RecvOcharMove}});

    std::atomic<bool> done = false;
    ServerLoop loop;
    Server<ServerClient> server{loop, NetType::Game, 0};
    // The thread sends and runs the loop, while this one polls; done is atomic because both use
    // it. It must be set before join, or the thread would never end, and the join must come before
    // server and loop are destroyed.
    std::thread thread{[&] {
        while (!done) {
            for (auto* client : server.clients())
                for (int i = 0; i < 1000; ++i) client->Send(move);
            loop.Run(std::chrono::milliseconds{1});
        }
    }};
    net.Connect(NetType::Game, "127.0.0.1", server.port());
    for (auto _ : state) net.Poll([] { return false; });
    state.SetItemsProcessed(counter.packets);
    done = true;
    thread.join();
}
BENCHMARK(FromSocketToHandler)->UseRealTime();

// Only framing and cipher.
static void CutAndDecipher(benchmark::State& state) {
    CEncryptPacket cipher{CryptTables::Default()};
    CNetRecvMsgBuf buffer{NetType::Game, cipher, silent};
    ServerWire server{NetType::Game};
    cipher.SetEncrypt({1, 2, 3, 4}, EncryptMode::EM_TABLE);
    server.SetKey({1, 2, 3, 4});
    auto answer = PacketWriter{231, 0};
    std::vector<std::byte> bytes{answer.packet().begin(), answer.packet().end()};
    cipher.Encrypt(bytes, NetType::Game);
    // The server takes this packet with Next and the result is dropped. Both sides have thus
    // handled one packet under the same key before the moves are encoded.
    server.Feed({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    server.Next();

    std::string wire; // 256 packets, after which the cipher's state is the same as before
    for (int i = 0; i < 256; ++i) wire += server.Encode(move);
    long packets = 0;
    for (auto _ : state) {
        buffer.CutPacketData(std::as_bytes(std::span{wire}));
        while (buffer.Pop()) ++packets;
    }
    // A rate would mean nothing if packets got lost: ten iterations must yield exactly 2560,
    // otherwise the run is marked as failed.
    if (packets != 256 * static_cast<long>(state.iterations())) state.SkipWithError("packets are missing");
    state.SetItemsProcessed(packets);
}
BENCHMARK(CutAndDecipher);

static void Dispatch(benchmark::State& state) {
    CFenNetMngr net{{silent, silent}};
    Counter counter;
    CRecvRegistHandler<Counter> handlers{net.game(), counter};
    handlers.Attach({{11, 0, &Counter::RecvOcharMove}});
    // The packet is built once and dispatched again in each iteration, so only the way to the
    // handler is timed.
    stPacket packet{move.packet()};
    for (auto _ : state) net.game().dispatch().Dispatch(packet, net.game());
}
BENCHMARK(Dispatch);
