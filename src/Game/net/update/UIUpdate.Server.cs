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
            bool? agreed = known.IsAt(address) ? true : null;
            if (agreed == null) MessageBox.Ask("是老地方吗？", $"你的“{proved.Title}”在{(known.Address == "" ? "自己家里" : KnownServer.Plain(known.Address))}。\n{KnownServer.Plain(address)} 说它就是那里，只是换了地址。\n不认识这个地址，就当它是新的地方。",
                "是老地方", () => agreed = true, no: "是新的地方", cancelled: () => agreed = false, canvas: CanvasLayer.Network);
            yield return Wait.Until(() => agreed != null);
            if (agreed == false) continue;
            server = known;
            break;
        }
        // The key of a house with a telephone may be an old one, and nobody is shown it without a proof.
        server ??= same.Find(s => s.IsAt(address) && (number == "" || s.Houses.TrueForAll(h => h.Phone != ""))) ?? KnownServer.New(address, number);
        server.Enter(address);
    }
}
