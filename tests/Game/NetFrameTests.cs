using System.Text;
using System.Text.Json.Nodes;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;
using Lamplight.Tests.Server;

namespace Lamplight.Tests.Game;

/// <summary>What goes over the wire, letter by letter, and what becomes of what comes.</summary>
public sealed class NetFrameTests : EngineTest
{
    readonly NetworkManager network;
    readonly List<string> sent = [], errors = [];
    readonly List<LocalConnection> lines = [];
    bool reachable = true;

    public NetFrameTests()
    {
        ConfigManager.Init(Folders.Content);
        network = new() { Dial = _ => new LocalConnection(line => { lines.Add(line); line.Sent += sent.Add; if (!reachable) line.Break(); }) };
        App.Logged += entry => { if (entry.Kind == LogKind.Error) errors.Add(entry.Message); };
        network.SocketConnect();
        App.Step(0.01f);
    }

    void Hear(params string[] frames)
    {
        foreach (var frame in frames) lines[^1].Give(frame);
        App.Step(0.01f);
    }

    [Fact]
    public void Requests_leave_numbered_and_in_their_exact_form()
    {
        network.Request("GET_GAME_TIME");
        network.Request("LOGIN_SEND_SMS", new LOGIN_SEND_SMS_Data { phone = "1\"_s\":", zone = 86 });
        network.SendCustomMessage("BRINMAR_SDK_LOGIN", new JsonObject { ["os"] = "灯" });
        Assert.Equal([
            """{"event":"LOGIN_SEND_SMS","data":{"_e":"LOGIN_SEND_SMS","_s":2,"phone":"1\"_s\":","zone":86}}""",
            """{"event":"BRINMAR_SDK_LOGIN","data":{"os":"灯","_e":"BRINMAR_SDK_LOGIN","_e":"BRINMAR_SDK_LOGIN","_s":3}}"""], sent);

        sent.Clear();
        network.Send("""{"data":{"_s":8,"post":"hi"},"___event":"FEEDBACK_POST"}""");
        Hear("""{"event":"LOGIN_DONE","data":{"uid":"1","key":"k"}}""");
        Assert.Equal([
            """{"event":"GET_GAME_TIME","data":{"_e":"GET_GAME_TIME","_s":1}}""",
            """{"data":{"_e":"FEEDBACK_POST","_s":8,"post":"hi"},"event":"FEEDBACK_POST"}"""], sent);
    }

    [Fact]
    public void Events_come_before_the_callback_and_the_callback_comes_once()
    {
        var log = new List<string>();
        network.LoginQueued += d => log.Add("queue " + d.num);
        network.Acknowledged += number => log.Add("ack " + number);
        network.Request("GET_GAME_TIME", done: () => log.Add("done"));
        Hear("""{"event":"LOGIN_QUEUE","data":{"num":3,"sec":9}}""", "1", "1");
        Assert.Equal(["queue 3", "ack 1", "done", "ack 1"], log);
    }

    [Fact]
    public void A_spare_handler_takes_events_that_a_patch_gives_it()
    {
        var heard = "";
        network.Handler<NetworkInterpret1_Handler>().Notified += d => heard = d;
        network.Aliases["NEW_THING"] = "NetworkInterpret1";
        Hear("""{"event":"NEW_THING","data":[1]}""");
        Assert.Equal("[1]", heard);
    }

    [Theory]
    [InlineData("012345678x", "Error: invalid message : 012345678x")]
    [InlineData("", "Error: invalid message : ")]
    [InlineData("""{"event":"NO_SUCH","data":{}}""", "Error: invalid message event type : NO_SUCH")]
    [InlineData("""{"event":"TEST_EVAL","data":{}}""", null)]
    [InlineData("""{"event":"ERROR","data":out of tea}""", "out of tea")]
    public void Strange_frames_are_reported_and_dropped(string frame, string? error)
    {
        Hear(frame);
        Assert.Equal(error == null ? [] : [error], errors);
    }

    [Theory]
    [InlineData("""{"num":7,"sec":1}""")]
    [InlineData("""{"num":7,"sec":1,"note":"灯灯灯灯灯灯灯灯灯灯灯灯 tick tock tick tock tick tock"}""")]
    public void Packed_events_are_unpacked(string data)
    {
        int queue = 0;
        network.LoginQueued += d => queue = d.num;
        Hear($$"""{"event":"LOGIN_QUEUE","data":"{{Packed(data)}}","_c":1}""");
        Assert.Equal(7, queue);
    }

    [Fact]
    public void Long_texts_survive_packing()
    {
        var random = new Random(1);
        foreach (int length in new[] { 1, 2, 50, 5000, 100_000 })
        {
            var text = string.Concat(Enumerable.Range(0, length).Select(_ => (char)(random.Next(20) == 0 ? random.Next(256, 0xD000) : 'a' + random.Next(4))));
            Assert.Equal(text, LZString.Decompress(Packed(text)));
        }
        Assert.Equal("hello world", LZString.Decompress("\u02e2\u4c2d\u4c3e\u6024\u0794\u40bc\u6029\u4820\u0020"));
        Assert.Equal("", LZString.Decompress(Packed("")));
        Assert.Null(LZString.Decompress(Packed("cut off in the middle of it all")[..5]));
    }

    /// <summary>Each of its words is the one that is just being made: a few kilobytes would fill all memory.</summary>
    [Fact]
    public void A_text_that_grows_without_end_is_refused()
    {
        var bits = new List<bool>();
        void Put(int value, int width) { for (int i = 0; i < width; i++) bits.Add((value >> i & 1) != 0); }
        Put(0, 2);
        Put('a', 8);
        for (int word = 4, width = 3, room = 4; word < 50_000; word++)
        {
            Put(word, width);
            if (--room == 0) room = 1 << width++;
        }
        Assert.Null(LZString.Decompress(string.Concat(bits.Chunk(15).Select(some => (char)(32 + some.Index().Sum(bit => bit.Item ? 1 << (14 - bit.Index) : 0))))));
    }

    [Fact]
    public void A_lost_line_is_looked_for_after_0_1_and_3_seconds()
    {
        var tries = new List<double>();
        network.Waiting += number => { if (number == -1) tries.Add(Math.Round(App.Clock.Unscaled, 1)); };
        double start = App.Clock.Unscaled;
        reachable = false;
        lines[0].Break();
        Run(20);
        Assert.Equal([0.0, 1.0, 4.0], tries.Select(t => Math.Round(t - start, 0)));
        Assert.False(network.TryToSend(out _));
        int done = 0, ended = 0;
        network.Request("GET_GAME_TIME", null, () => done++, () => ended++);
        network.Request("IN_NO_TABLE", null, () => done++, () => ended++);
        App.Step(0);
        Assert.Equal((0, 2), (done, ended));

        reachable = true;
        tries.Clear();
        network.SocketConnect();
        Run(1);
        Assert.True(network.Connected);
        network.Request("LOGIN_SEND_SMS");
        Assert.Contains("\"_s\":1", sent[^1]);
        lines[^1].Break();
        App.Step(0);
        Assert.True(network.TryToSend(out _));
        Run(1);
        Assert.True(network.Connected);
    }

    [Fact]
    public void The_server_s_good_bye_is_told_and_the_game_s_own_is_not()
    {
        var ends = new List<int>();
        network.Closed += (code, _) => ends.Add(code);
        lines[0].Hang(4100, "elsewhere");
        Run(5);
        Assert.Equal((1, false), (lines.Count, network.Connected));
        network.SocketConnect();
        Run(0.1f);
        var line = lines[^1];
        line.Hang(4100, "too late");
        network.Close();
        Run(0.1f);
        Assert.Equal([4100], ends);
    }

    /// <summary>LZ-String's packing into 15 bits a character, the plain way.</summary>
    static string Packed(string text)
    {
        var bits = new List<bool>();
        void Put(int value, int count) { for (int i = 0; i < count; i++) bits.Add((value >> i & 1) != 0); }
        var words = new Dictionary<string, int>();
        var unseen = new HashSet<string>();
        int width = 2, room = 2;
        void Grow() { if (--room == 0) room = 1 << width++; }
        void Write(string word)
        {
            if (unseen.Remove(word))
            {
                bool wide = word[0] >= 256;
                Put(wide ? 1 : 0, width);
                Put(word[0], wide ? 16 : 8);
                Grow();
            }
            else Put(words[word], width);
            Grow();
        }
        var last = "";
        foreach (var letter in text.Select(c => c.ToString()))
        {
            if (words.TryAdd(letter, words.Count + 3)) unseen.Add(letter);
            if (words.ContainsKey(last + letter)) { last += letter; continue; }
            Write(last);
            words.Add(last + letter, words.Count + 3);
            last = letter;
        }
        if (last != "") Write(last);
        Put(2, width);
        while (bits.Count % 15 != 0) bits.Add(false);
        var packed = new StringBuilder();
        for (int i = 0; i < bits.Count; i += 15) packed.Append((char)(32 + bits.Skip(i).Take(15).Aggregate(0, (value, bit) => value << 1 | (bit ? 1 : 0))));
        return packed.Append(' ').ToString();
    }
}
