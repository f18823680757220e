using Lamplight.Game.Ui;
using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class ReformTests
{
    static ApartmentData House => GameManager.game.Apartment;
    static int Owned(string id) => GameManager.game._bag.GetPropAmount(id);

    [Fact]
    public void A_piece_comes_out_of_the_bag_onto_the_floor_and_goes_back()
    {
        using var player = new Player();
        int owned = Owned("AF4001"), standing = House.GetFacilities(EnumArea.Hall).Count;
        player.Tap("装修");
        player.Tap("活动");
        player.Picture("reform-list");
        player.Tap("运动");
        player.SeeNot("手摇留声机");
        player.Tap("运动");
        player.Tap("手摇留声机");
        player.Wait(1);
        player.Picture("reform-hand");
        player.Tap("放好");
        Assert.Equal((owned - 1, standing + 1), (Owned("AF4001"), House.GetFacilities(EnumArea.Hall).Count));
        player.Picture("reform-placed");

        // A touch picks it up again, a drag carries it two cells to the right.
        var gramophone = House.GetFacilities(EnumArea.Hall)[^1];
        var at = MiddleOf(player, gramophone);
        player.TapAt(at);
        player.Wait(1);
        at = MiddleOf(player, gramophone);
        player.Drag(at, at + new Vector2(120, 0));
        player.Tap("翻面");
        player.Picture("reform-moved");
        player.Tap("放好");
        var moved = House.GetFacilities(EnumArea.Hall)[^1];
        Assert.Equal((gramophone.posX, gramophone.posY + 2, -1), (moved.posX, moved.posY, moved.flip));

        player.Tap("撤销");
        Assert.Equal(gramophone.pos, House.GetFacilities(EnumArea.Hall)[^1].pos);
        player.TapAt(MiddleOf(player, gramophone));
        player.Wait(0.5f);
        player.Tap("收回");
        Assert.Equal((owned, standing), (Owned("AF4001"), House.GetFacilities(EnumArea.Hall).Count));
        player.Tap("完成");
        player.See("背包");
        player.NoErrors();
    }

    [Fact]
    public void While_he_furnishes_nothing_else_answers_at_the_sides_of_a_wide_window_either()
    {
        using var player = new Player();
        player.Resize(1920, 1080);
        player.Tap("装修");
        var world = player.App.World;
        var aside = from x in Enumerable.Range(0, 90) from y in Enumerable.Range(10, 50) select new Vector2(1100 + x * 10, y * 20);
        player.TapAt(aside.First(at => world.TapAt(at)?.Above<Fixture>() is { Thing.area: not "" }));
        player.Wait(1);
        Assert.Equal(EnumArea.Hall, GameRenderManager.Instance.CurrentAreaType);
        player.See("完成");
    }

    [Fact]
    public void A_cleared_hall_is_furnished_again_with_one_touch()
    {
        using var player = new Player();
        string Standing() => string.Join(' ', House.GetFacilities(EnumArea.Hall).Select(f => f.pos + f.id).Order());
        string before = Standing(), style = House._fcTheme;
        player.Tap("装修");
        player.Tap("清空");
        player.Tap("清空");
        player.Wait(1);
        player.Picture("reform-cleared");
        Assert.Equal("", Standing());
        player.Tap("撤销");
        player.Wait(1);
        Assert.Equal(before, Standing());
        player.Tap("套装");
        player.Tap("落叶天");
        player.Wait(0.7f);
        player.Picture("reform-suit");
        player.Tap("换上");
        player.Tap("更换");
        player.Wait(1);
        Assert.NotEqual(before, Standing());
        player.Tap("撤销");
        player.Wait(2);
        Assert.Equal(before, Standing());
        Assert.Equal(style, House._fcTheme);
        player.Tap("完成");
        // There are none for the roof.
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Tap("装修");
        player.SeeNot("套装");
        player.NoErrors();
    }

    /// <summary>The drawer comes up under it, and the side of the window is near. Until then it may slip up and down, and tremble all the time. A touch that is lost has moved nothing.</summary>
    [Theory, InlineData(0, 0, false), InlineData(18, 0, false), InlineData(12, 24, false), InlineData(0, 0, true)]
    public void A_piece_on_which_a_finger_only_rests_stays_where_it_stands(float slips, float back, bool lost)
    {
        using var player = new Player();
        GameRenderManager.Instance.ResetCamera(GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile((12, 71)).X + 3.4f);
        player.Step();
        var rug = House.GetFacilities(EnumArea.Hall).First(f => f.pos == "71,12,1,1");
        var (at, seen) = (MiddleOf(player, rug), player.App.World.Camera.Position.X);
        player.Fingers.Down(at);
        at.Y += slips;
        player.Fingers.Move(at);
        player.Wait(2);
        player.Picture("reform-rests");
        at.Y -= back;
        player.Fingers.Move(at);
        player.Wait(0.3f);
        Assert.Equal(seen, player.App.World.Camera.Position.X, 0.1f);
        if (lost)
        {
            player.Fingers.Move(at - new Vector2(0, 300));
            player.Step();
            player.Fingers.Lose();
        }
        else player.Fingers.Up(at);
        player.Wait(0.3f);
        player.Tap("放好");
        player.Wait(0.3f);
        Assert.Contains(House.GetFacilities(EnumArea.Hall), f => f.pos == rug.pos);
        player.NoErrors();
    }

    [Fact]
    public void A_piece_that_was_in_the_hand_when_the_line_broke_is_seen_again()
    {
        using var player = new Player();
        var piece = House.GetFacilities(EnumArea.Hall).First(f => !f._isUsing);
        Take(player, piece);
        player.See("放好");
        Assert.False(Stands());
        player.CutLine();
        player.Until(() => !player.Texts().Contains("放好"), 10, "the new line");
        player.Wait(0.5f);
        Assert.True(Stands());

        bool Stands() => GameRenderManager.Instance.CurrentArea!.Facilities.Single(f => f.Pos == piece.pos).Active;
    }

    /// <summary>Whoever furnishes has in his hand what he touches.</summary>
    static void Take(Player player, ApartmentDataFacilityData piece)
    {
        player.Tap("装修");
        GameRenderManager.Instance.ResetCamera(GameManager.map.GetMap(piece.area)!.GetPositionByMapTile((piece.posX, piece.posY)).X);
        player.Wait(0.3f);
        player.TapAt(MiddleOf(player, piece));
        player.Wait(0.3f);
    }

    [Fact]
    public void Nobody_comes_to_use_what_the_player_carries()
    {
        using var player = new Player();
        var table = House.GetFacilities(EnumArea.Hall).First(f => f.id == "AF4007");
        GameRenderManager.Instance.ResetCamera(GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile((table.posX, table.posY)).X);
        var who = House.GetAllLiveInLodgers().First();
        // He is on his way to it.
        who.SetState(AgentData.State.Out);
        (who._areaCurrent, who._actionFacility, table._isUsing) = (EnumArea.Roof, table, true);
        var at = MiddleOf(player, table);
        player.Fingers.Down(at);
        player.Wait(0.7f);
        player.Fingers.Up(at);
        player.Wait(0.3f);
        player.See("放好");
        Assert.NotSame(table, who._actionFacility);
        Assert.DoesNotContain(table, House.GetSurroundings(who).Facilities);
        player.Press(Key.Escape);
        Assert.Contains(table, House.GetSurroundings(who).Facilities);
        player.NoErrors();
    }

    [Fact]
    public void A_piece_held_in_the_hall_goes_along_with_the_finger()
    {
        using var player = new Player();
        GameRenderManager.Instance.ResetCamera(GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile((12, 71)).X);
        player.Step();
        var rug = House.GetFacilities(EnumArea.Hall).First(f => f.pos == "71,12,1,1");
        // Beside those who stand on it.
        var at = MiddleOf(player, rug) + new Vector2(140, 40);
        player.Fingers.Down(at);
        player.Wait(0.7f);
        for (int i = 1; i <= 10; i++) { player.Fingers.Move(at + new Vector2(0, -12 * i)); player.Step(); }
        player.Picture("reform-held");
        player.Fingers.Up(at + new Vector2(0, -120));
        player.Wait(0.3f);
        player.See("放好");
        // Escape puts it back where it has stood.
        player.Press(Key.Escape);
        player.SeeNot("放好");
        Assert.Contains(rug, House.GetFacilities(EnumArea.Hall));
        Assert.False(GameManager.map.GetMap(EnumArea.Hall)![(12, 71)]!.isGround);
        player.NoErrors();
    }

    /// <summary>The view sinks with it. In half a screen the drawer covers only the middle.</summary>
    [Fact]
    public void The_house_goes_on_beside_the_drawer_when_a_rug_is_carried_to_the_front()
    {
        using var player = new Player();
        player.Resize(960, 1010);
        player.Tap("装修");
        GameRenderManager.Instance.ResetCamera(GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile((12, 71)).X);
        player.Wait(1);
        var at = MiddleOf(player, House.GetFacilities(EnumArea.Hall).First(f => f.pos == "71,12,1,1"));
        player.Fingers.Down(at);
        player.Wait(0.7f);
        player.Fingers.Move(new(at.X, 1360));
        player.Wait(3);
        player.Picture("reform-front");
        using var seen = player.App.Picture(960, 1010);
        using var pixels = SkiaSharp.SKBitmap.FromImage(seen);
        Assert.All([20, 940], x => Assert.True(pixels.GetPixel(x, 1000).Red > 150, $"{pixels.GetPixel(x, 1000)}"));
        player.NoErrors();
    }

    [Fact]
    public void A_second_finger_leaves_the_piece_to_the_first()
    {
        using var player = new Player();
        player.Tap("装修");
        GameRenderManager.Instance.ResetCamera(GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile((12, 71)).X);
        player.Wait(0.3f);
        var rug = House.GetFacilities(EnumArea.Hall).First(f => f.pos == "71,12,1,1");
        var (at, fingers) = (MiddleOf(player, rug), player.Fingers);
        fingers.Down(at, id: 1);
        player.Wait(0.5f);
        fingers.Move(at + new Vector2(100, 0), id: 1);
        player.Wait(0.2f);
        float Foot() => player.App.World.First<Carried>()!.Foot.X;
        float carried = Foot();
        fingers.Down(new(800, 500), id: 2);
        fingers.Move(new(600, 500), id: 2);
        player.Step();
        Assert.Equal(carried, Foot());
        fingers.Up(new(600, 500), id: 2);
        player.Step();
        fingers.Move(at + new Vector2(200, 0), id: 1);
        player.Step();
        Assert.True(Foot() > carried, "the first finger has lost it");
        fingers.Up(at + new Vector2(200, 0), id: 1);
        player.NoErrors();
    }

    [Fact]
    public void A_mouse_furnishes_by_dragging_and_the_next_piece_sets_the_last_one_down()
    {
        using var player = new Player();
        player.Resize(1920, 1080);
        player.Tap("装修");
        player.Tap("清空");
        player.Tap("清空");
        player.Wait(1);
        int Count() => House.GetFacilities(EnumArea.Hall).Count;
        Vector2 On(float x, float y) => player.App.World.Camera.ToScreen(new(x, y));
        player.Tap("活动");
        player.Drag(FirstPiece(), On(25, -4));
        player.Wait(0.5f);
        player.Picture("reform-pulled");
        Assert.Equal(1, Count());
        // Let go over the drawer, the next one is back in the bag.
        player.Drag(FirstPiece(), FirstPiece() - new Vector2(0, 60));
        player.Wait(0.5f);
        player.SeeNot("放好");
        Assert.Equal(1, Count());
        // One that a touch has taken is set down by a touch beside it.
        player.TapAt(FirstPiece());
        player.Wait(0.5f);
        player.See("放好");
        player.TapAt(On(22, -5));
        player.Wait(0.5f);
        player.SeeNot("放好");
        Assert.Equal(2, Count());
        // One that was taken along when the window went stands where it stood, though the view has gone along.
        var first = House.GetFacilities(EnumArea.Hall)[0];
        float view = player.App.World.Camera.Position.X;
        player.Fingers.Down(MiddleOf(player, first));
        player.Step();
        player.Fingers.Move(new(View.Seen.Left + 60, 900));
        player.Wait(0.6f);
        Assert.True(player.App.World.Camera.Position.X < view - 1);
        player.Fingers.Lose();
        player.Wait(0.5f);
        GameRenderManager.Instance.ResetCamera(view);
        Assert.Contains(first.pos, House.GetFacilities(EnumArea.Hall).Select(f => f.pos));
        // A standing piece goes along with the mouse at once.
        player.Drag(MiddleOf(player, first), MiddleOf(player, first) + new Vector2(-300, 0));
        player.Wait(0.5f);
        Assert.DoesNotContain(first.pos, House.GetFacilities(EnumArea.Hall).Select(f => f.pos));
        player.Tap("撤销");
        Assert.Contains(first.pos, House.GetFacilities(EnumArea.Hall).Select(f => f.pos));
        // Pulled back into the drawer it is in the bag.
        player.Drag(MiddleOf(player, first), FirstPiece());
        player.Wait(0.5f);
        Assert.Equal(1, Count());
        player.Tap("撤销");
        Assert.Equal(2, Count());
        // Nothing stands right at the front, and what is red when he ends says where it goes.
        player.TapAt(FirstPiece());
        player.Wait(0.5f);
        // Beside the drawer the floor is seen to its end.
        var hand = player.App.World.First<Carried>()!;
        player.Drag(On(hand.Foot.X, hand.Foot.Y + 0.5f), new(View.Seen.Left + 400, 1880));
        player.Wait(0.3f);
        player.Tap("放好");
        player.See("留给大家走路");
        player.Wait(3);
        player.Tap("完成");
        player.See("先回背包了");
        Assert.Equal(2, Count());
        player.Tap("装修");
        player.Tap("活动");
        // A finger has to rest on it; otherwise it moves the view.
        float seen = player.App.World.Camera.Position.X;
        void Finger(float rests)
        {
            var (fingers, at) = (player.Fingers, MiddleOf(player, first));
            fingers.Down(at, 1);
            player.Wait(rests);
            for (int i = 1; i <= 10; i++) { fingers.Move(at + new Vector2(-20 * i, 0), 1); player.Step(); }
            fingers.Up(at + new Vector2(-200, 0), 1);
            player.Wait(0.5f);
        }
        Finger(rests: 0);
        player.SeeNot("放好");
        Assert.NotEqual(seen, player.App.World.Camera.Position.X);
        // A thumb may lie on the drawer.
        player.Fingers.Down(player.Middle("完成"), 2);
        Finger(rests: 0.5f);
        player.See("放好");
        player.NoErrors();
    }

    static Vector2 FirstPiece()
    {
        var cell = UIReform.Shown!.All<Cell>().First(c => c.Picture != "").ScreenRect;
        return new(cell.MidX, cell.MidY);
    }

    [Fact]
    public void The_view_stays_while_the_first_piece_of_a_narrow_drawer_is_pulled_out_of_it()
    {
        using var player = new Player();
        var camera = player.App.World.Camera;
        player.Tap("装修");
        player.Tap("活动");
        var (seen, piece) = (camera.Position.X, FirstPiece());
        player.Drag(piece, piece - new Vector2(0, 600), 1);
        // Then it comes a little nearer to where the piece stands.
        Assert.Equal(seen, camera.Position.X, 1f);
    }

    [Fact]
    public void Nobody_is_lifted_with_his_chair()
    {
        using var player = new Player();
        ApartmentDataFacilityData? seat = null;
        player.Until(() => (seat = House.GetAllLiveInLodgers().FirstOrDefault(l => l is { Arriving: true, _areaCurrent: EnumArea.Hall, _actionFacility: not null })?._actionFacility) != null, 120, "somebody who sits down");
        Take(player, seat!);
        player.See("先别打扰住客大人啦");
        player.SeeNot("放好");
        player.NoErrors();
    }

    [Fact]
    public void What_the_boar_wants_stays_where_it_is()
    {
        using var player = new Player();
        player.Own(me => me.Get<Intruders>().Let("BN201"));
        // First it is said that it has come.
        player.Wait(6);
        var chair = House.GetFacilities(EnumArea.Hall).First(f => !f._isUsing);
        Take(player, chair);
        House._mischief.OfType<AgentBoarData>().Single().SetTarget(chair);
        player.Tap("收回");
        player.See("设施正在遭受攻击");
        player.Tap("翻面");
        player.Tap("放好");
        player.See("放好");
        Assert.Contains(chair, House.GetFacilities(EnumArea.Hall));
        player.NoErrors();
    }

    static Vector2 MiddleOf(Player player, ApartmentDataFacilityData facility) =>
        player.App.World.Camera.ToScreen(GameManager.map.GetMap(facility.area)!.GetPositionByMapTile((facility.posX, facility.posY)) + new Vector2(0, 1));

    [Fact]
    public void A_gramophone_is_heard_on_the_roof_too()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Wait(2);
        Assert.DoesNotContain("bgm-day", Music());
        player.Tap("装修");
        player.Tap("活动");
        player.Tap("手摇留声机");
        player.Tap("放好");
        player.CloseAll();
        player.Touch(GameRenderManager.Instance.CurrentArea!.Facilities.First(f => f.Id == "AF4001"));
        player.Wait(2);
        Assert.Contains("bgm-day", Music());

        string Music() => string.Join(" ", player.App.Sounds.Playing.Select(s => s.Name));
    }

    [Fact]
    public void Many_worn_pieces_are_mended_together()
    {
        using var player = new Player(developer: true);
        var house = GameManager.game.Apartment;
        var pieces = house.AllFacilities.Where(f => f.area == EnumArea.Hall).Take(5).ToList();
        foreach (var piece in pieces) GameManager.network.TestEval(TestCommand.SubFacilityHp, ConfigManager.Instance.GetCfgAreaID(piece.area), piece.pos, 1000);
        player.Wait(0.5f);
        GameRenderManager.Instance.ResetCamera(GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile((pieces[0].posX, pieces[0].posY)).X);
        player.Wait(0.3f);
        player.Tap("repair");
        player.Picture("repair-all");
        player.Tap("一起修好");
        // But for what takes more than bananas.
        Assert.DoesNotContain(pieces, f => f.IsBroken && ConfigManager.Instance.GetCfgFacilityBase(f.id)!.fixMaterials.Count == 0);
        Assert.Null(UIReformFix.Shown);
        player.NoErrors();
    }
}
