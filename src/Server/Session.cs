using System.Text.Json;

namespace Lamplight.Server;

/// <summary>One connection of a client.</summary>
public sealed class Session
{
    /// <summary>Frames that may come at once, as after hours without a line, and how many more every second.</summary>
    const int Burst = 4000, PerSecond = 100;
    const int MostFaults = 20;
    const int Hostile = 1008;
    /// <summary>A game speaks as soon as it is connected. Where that does not arrive it asks its player after 11 seconds whether he wants to wait. Who logs in by telephone has as long as his code lasts.</summary>
    const long Silence = 12_000, Patience = 10 * 60_000;

    readonly ServerCore server;
    readonly Logins logins;
    double allowance = Burst;
    readonly long began;
    int faults;

    internal Session(ServerCore server, string address)
    {
        this.server = server;
        Address = address;
        logins = new Logins(server, this);
        began = Heard = server.Now;
    }

    /// <summary>Where it comes from; empty for this machine.</summary>
    public string Address { get; }
    public Player? Player { get; internal set; }
    /// <summary>Which run of the client this is: its requests are numbered through all of its connections.</summary>
    internal string Run { get; set; } = "";
    /// <summary>What the account would be called if only this computer knew it.</summary>
    internal string Machine { get; set; } = "";
    public bool IsOpen { get; private set; } = true;
    /// <summary>When the last frame came, or the player came in.</summary>
    internal long Heard { get; set; }

    /// <summary>A frame for the client.</summary>
    public event Action<string>? Sent;
    /// <summary>The server has ended the connection: code and reason.</summary>
    public event Action<int, string>? Ended;

    /// <summary>Takes a frame of the client. Whatever it holds, nothing is thrown and nobody else is harmed.</summary>
    public void Receive(string text)
    {
        if (!IsOpen) return;
        if (!Allowed()) { End(Hostile, "too many requests"); return; }
        Frame frame;
        try { frame = Frame.Read(text); }
        catch (Exception e) when (e is JsonException or InvalidOperationException) { Fault("a broken frame: " + e.Message); return; }
        Answer(frame);
        if (IsOpen && frame.Number != 0) Give(frame.Number.ToString());
    }

    void Answer(Frame frame)
    {
        var names = server.Wired[frame.Name];
        if (!names.Any()) { Fault("a request that does not exist"); return; }
        var answer = names.Select(Topics.Requests.GetValueOrDefault).FirstOrDefault(a => a != null);
        if (answer?.Owner == typeof(Logins))
        {
            if (!server.Guard(frame.Name, () => answer.Run(logins, frame.Data))) logins.Fail(Rules.LoginFailEnum.UNKNOWN);
        }
        else if (Player is not { } player) End(Rules.CloseCode.WrongPassword, "not logged in");
        else if (answer == null)
        {
            server.LogOnce($"{frame.Name} has no rules yet");
            Give(Frame.Event("ERROR", $"{frame.Name}: not known"));
        }
        else if (!answer.Again && player.IsDone(frame.Number)) foreach (var text in player.EchoOf(frame.Number)) Give(text);
        else if (!IsOldMove(player, answer, frame.Number)) Work(player, answer, frame);
    }

    /// <summary>What is done in a match changes no account, so those who judge it have to know what has come again after a broken line.</summary>
    bool IsOldMove(Player player, Topics.Answer answer, int number) =>
        answer.Owner == typeof(Table) && !answer.Again && number != 0 && Run != "" && !server.Matches.Hears(player.Uid, Run, number);

    void Work(Player player, Topics.Answer answer, Frame frame)
    {
        Refusal? refusal = null;
        bool done = server.Work($"{frame.Name} of {player.Uid}", () =>
        {
            try { answer.Run(player.Get(answer.Owner), frame.Data); }
            catch (Refusal e) { refusal = e; throw; }
        }, (player, frame.Number));
        if (done) return;
        server.Work("setting right " + player.Uid, () => SetRight(player, answer.Owner));
        if (refusal is WrongWords words) Give(Frame.Event("SENS_WORD", new Rules.SENS_WORD_Data { origin = words.Text }));
        // An answer to a report of a fault would be a fault to report.
        if (answer != Topics.Requests["CLIENT_LOG"]) Give(Frame.Event("ERROR", $"{frame.Name}: {refusal?.Message ?? "failed"}"));
    }

    /// <summary>Most refusals mean that the client has counted wrongly.</summary>
    static void SetRight(Player player, Type owner)
    {
        player.Get<Purse>().SendAll();
        player.Get<Bag>().SendAll();
        player.Get(owner).Refused();
    }

    bool Allowed()
    {
        allowance = Math.Min(Burst, allowance + (server.Now - Heard) / 1000.0 * PerSecond) - 1;
        Heard = server.Now;
        return allowance >= 0;
    }

    /// <summary>Somebody holds the line and does not play, whatever he asks for.</summary>
    internal bool IsIdle => Player == null && !server.Door.IsWaiting(this);

    internal void Tick() { if (IsIdle && server.Now - began >= (Run == "" ? Silence : Patience)) HangUp(); }

    internal void HangUp() => End(Rules.CloseCode.Normal, "nobody has logged in");

    void Fault(string what)
    {
        server.LogOnce($"refused {what}");
        if (++faults >= MostFaults) End(Hostile, "too many broken requests");
    }

    internal void Give(string text)
    {
        if (IsOpen) Sent?.Invoke(text);
    }

    internal void End(int code, string reason)
    {
        if (!IsOpen) return;
        Close();
        Ended?.Invoke(code, reason);
    }

    /// <summary>The client has gone.</summary>
    public void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        server.Forget(this);
    }
}
