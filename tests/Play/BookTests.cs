using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class BookTests
{
    [Fact]
    public void The_file_tells_of_a_lodger_and_leads_to_the_next()
    {
        using var player = new Player();
        GiveTests.Choose(player, "L004", "档案");
        player.Picture("book");
        player.See("面馆夜班学徒");
        player.Tap("关系");
        int folded = player.Texts().Count;
        player.Tap("朋友");
        Assert.True(player.Texts().Count > folded);
        player.Picture("book-relations");
        player.Tap("作息");
        player.Picture("book-schedule");
        player.See("半夜，守着一锅最安静的汤");
        var next = GameManager.game.Apartment.GetLodgersInOrder().SkipWhile(l => l.template != "L004").ElementAt(1);
        player.Tap("next");
        player.See(next.LodgerConfig.Job);
        player.Tap("previous");
        player.Tap("去找他");
        player.SeeNot("住客档案");
        Assert.NotNull(People.Find(GameManager.game.Apartment.LodgerGet("L004")!));
        player.NoErrors();
    }

    [Fact]
    public void A_diary_opens_on_its_last_page()
    {
        using var player = new Player();
        var cook = GameManager.game.Apartment.LodgerGet("L004")!;
        cook.AddDiary(new() { gms = 1, id = "RJ103", bg = "RB01", lid = "L008" });
        cook.AddDiary(new() { gms = 4_000_000, id = "RJ133" });
        GiveTests.Choose(player, cook.template, "档案");
        player.Tap("日记");
        player.Wait(0.6f);
        player.See("晚上门缝底下推进来一碗面");
        player.Picture("diary-words");
        player.Tap("previous");
        player.See("柳三拍说，顺路，来坐坐。");
        player.Picture("diary");
        // He goes on writing while the player reads.
        cook.AddDiary(new() { gms = 5_000_000, id = "RJ103", bg = "RB01", lid = "L008" });
        player.Tap("next");
        player.Tap("next");
        player.See("柳三拍说，顺路，来坐坐。");
        player.NoErrors();
    }

    [Fact]
    public void Whoever_reads_when_the_line_breaks_reads_on_there()
    {
        using var player = new Player(developer: true);
        GameManager.network.TestEval(TestCommand.SetLodgerBuff, "L004", "BF301");
        player.Own(me => me.Get<Lodgers>().Find("L004")!.diary.AddRange([new() { gms = 1, id = "RJ103", bg = "RB01", lid = "L008" }, new() { gms = 4_000_000, id = "RJ133" }]));
        Break();
        GoToHisRoom();
        player.Tap("日记");
        player.Wait(0.6f);
        player.See("晚上门缝底下推进来一碗面");
        player.Tap("previous");
        Break();
        player.See("柳三拍说，顺路，来坐坐。");
        player.CloseAll();

        GoToHisRoom();
        player.Tap("衣柜");
        player.Wait(0.6f);
        player.Tap("专属");
        player.See("大厨围裙");
        Break();
        player.See("大厨围裙");
        player.CloseAll();

        // The desk still calls for the player after all these breaks, and opens at its news.
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
        player.Wait(0.5f);
        player.Tap("lease-npc");
        player.Wait(0.6f);
        player.See("想躺一会儿");
        Break();
        player.See("想躺一会儿");
        player.NoErrors();

        void GoToHisRoom()
        {
            GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment.GetLodgerRoom("L004")!);
            player.Wait(0.5f);
        }

        void Break()
        {
            player.CutLine();
            player.Until(() => GameManager.network.LoginDone, 5, "the server");
            player.Wait(0.5f);
        }
    }

    [Fact]
    public void The_front_desk_knows_what_the_lodgers_have_been_through()
    {
        using var player = new Player();
        var game = GameManager.selfGame;
        game.Apartment.LodgerGet("L004")!.ResetStatusState(new() { ["BF301"] = new() { id = "BF301" } });
        // The second is well again.
        game._lodgerLog = [new() { lid = "L004", lt = LodgerLogEnum.SICK_STATE, st = ["BF301"] }, new() { lid = "L001", lt = LodgerLogEnum.SATIETY_STATE, st = ["BF101"] }, new() { lid = "L008", lt = LodgerLogEnum.BONUS, bnn = 20 }, new() { lid = "L001", lt = LodgerLogEnum.SATIETY_STATE, st = ["nothing"] }];
        game._logNew = true;
        player.Tap("lease-npc");
        player.Wait(0.6f);
        player.Picture("lodger-news");
        player.See("想躺一会儿");
        player.See("20，说不用找");
        player.SeeNot("饿坏了");
        Assert.False(game._logNew);
        player.Tap("news");
        player.SeeNot("想躺一会儿");
        player.NoErrors();
    }
}
