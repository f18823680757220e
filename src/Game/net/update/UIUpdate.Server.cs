using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

// Whose server it is: by that the game knows which keys belong there.
partial class UIUpdate
{
    const int LongestNumber = 64;

    /// <summary>
    /// Any server could say that it is another one. So none is shown a key before it has proved that it knows the player's house;
    /// and at a new address the player has the last word, for somebody might only pass on what the right one answers.
    /// </summary>
    IEnumerator<Wait?> Recognise(string number)
    {
        var address = GameManager.network.HomeUrl;
        if (number.Length > LongestNumber) number = "";
        var same = KnownServer.Read().Where(s => s.Number == number).OrderByDescending(s => s.IsAt(address)).ToList();
        KnownServer? server = null;
        foreach (var known in number == "" ? [] : same)
        {
            LocalAccount? proved = null;
            foreach (var house in known.Houses)
            {
                (bool over, bool? knows) = (false, null);
                house.AskForProof(answer => (over, knows) = (true, answer));
                yield return Wait.Until(() => over);
                if (knows == null) { Ask("获取服务器数据失败，是否重试?"); yield break; }
                if (knows == true) { proved = house; break; }
            }
            if (proved == null) continue;
            // What knows a house from home and runs on this computer is home.
            bool agreed = known.IsAt(address) || known.Place == KnownServer.HomePlace && KnownServer.IsHere(address);
            if (!agreed) yield return Wait.For(AskAboutMove(known, proved, () => agreed = true));
            if (!agreed) continue;
            server = known;
            break;
        }
        // The key of a house with a telephone may be an old one, and nobody is shown it without a proof.
        server ??= same.Find(s => s.IsAt(address) && (number == "" || s.Houses.TrueForAll(h => h.Phone != ""))) ?? KnownServer.New(address, number);
        server.Enter(address);
    }

    /// <summary>Who only passes on what the right server answers can't keep that one from answering where it was.</summary>
    IEnumerator<Wait?> AskAboutMove(KnownServer known, LocalAccount house, Action agreed)
    {
        string[] places = known.Address == "" ? [] : [known.Address, .. known.Others];
        var open = new List<string>();
        int silent = 0;
        foreach (var place in places) house.AskForProof(knows => { if (knows == true) open.Add(place); else silent++; }, place);
        yield return Wait.Until(() => open.Count > 0 || silent == places.Length);

        bool over = false;
        string now = KnownServer.Plain(GameManager.network.HomeUrl), before = KnownServer.Plain(open.FirstOrDefault(known.Address));
        var (title, story, advice, kind) = open.Count > 0
            ? ("钥匙别给错人", $"在 {before}，那里的门还开着。\n{now} 却说它就是那里。", "除非那里的主人亲口告诉你两个地址是一家，不然就当它是新的地方。", Kind.Danger)
            : ("是老地方吗？", $"在{(before == "" ? "自己家里" : $" {before}，那里没有人应门")}。\n{now} 说它就是那里，只是换了地址。", "没听朋友说起搬家，就当它是新的地方。", Kind.Plain);
        var box = new Dialog(title, new Button("是老地方", Agree, kind), new Button("是新的地方", () => over = true, Kind.Main))
        {
            new Paragraph($"你的“{house.Title}”{story}"),
            new Paragraph("你说是老地方，它就会拿到你公寓的钥匙。" + advice),
            new Space(8),
        };
        box.OnClose = () => over = true;
        App.Current.Canvas(CanvasLayer.Network).Add(box);
        yield return Wait.Until(() => over);
        box.Leave(box.Destroy);

        void Agree()
        {
            // Where it answers no more, somebody else may answer one day: there the player is asked as at any new address.
            (known.Address, known.Others) = ("", open);
            agreed();
            over = true;
        }
    }
}
