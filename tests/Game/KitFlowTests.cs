using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

public sealed class KitFlowTests : EngineTest
{
    static Element Box(float width, float height) => new Element().Sized(width, height);

    /// <summary>"x,y,width,height" of each part.</summary>
    string Places(Flow flow)
    {
        App.Canvas(CanvasLayer.Normal).Add(flow);
        return Places(flow.Children);
    }

    static string Places(IEnumerable<Node> parts) => string.Join(' ', parts.OfType<Element>().Where(e => e.Active).Select(e => $"{e.Position.X:0},{e.Position.Y:0},{e.Width:0},{e.Height:0}"));

    [Fact]
    public void A_column_stacks_its_parts_and_gives_what_is_left_to_those_without_a_height() =>
        Assert.Equal("0,0,100,50 0,60,400,310 0,60,400,310 200,380,100,20", Places(new Column(10) { Box(100, 50), new Element(), new Empty("x"), Box(100, 20).Around(new(0.5f, 0)) }.Sized(400, 400)));

    [Fact]
    public void A_row_without_anything_to_see_takes_no_room()
    {
        var column = new Column(10) { Box(100, 50), new Row { new Button("购买") { Active = false } } };
        Places(column);
        Assert.Equal((50, false), (column.Height, column.Fills));
    }

    [Fact]
    public void A_row_shares_what_is_left_and_centres() =>
        Assert.Equal("0,35,100,30 110,0,135,100 255,0,135,100 400,25,100,50", Places(new Row(10) { Box(100, 30), new Element(), new Element(), Box(100, 50) }.Sized(500, 100)));

    [Fact]
    public void Equal_parts_and_lines_that_wrap()
    {
        Assert.Equal("0,0,190,88 210,0,190,88", Places(new Row(20, equal: true) { new Button("购买"), new Button("再想想吧") }.Sized(400, 0)));
        Assert.Equal("0,0,150,40 160,0,150,40 0,50,150,40", Places(new Row(10, wrap: true) { Box(150, 40), Box(150, 40), Box(150, 40) }.Sized(400, 0)));
    }

    [Fact]
    public void A_long_name_gives_way_to_what_stands_beside_it()
    {
        const string Long = "夏天夜里慢慢亮灯的小公寓", Middle = "慢慢亮灯的小公寓楼";
        var (name, words) = (new Strong(Long), new Paragraph("晚安") { Active = false });
        var row = new Row(10) { new Column { name, words }, Box(200, 50) }.Sized(500, 50);
        Places(row);
        Assert.Equal(290, name.Width);
        Assert.Equal(Wanted("阿柚"), Now("阿柚"));
        // As if it had never been too long.
        words.Active = true;
        Assert.Equal(Wanted(Middle), Now(Middle));
        words.Active = false;
        row.Width = 800;
        Assert.Equal(Wanted(Long), Now(Long));

        float Now(string text)
        {
            name.Text = text;
            App.Step(0.1f);
            return name.Width;
        }
        static float Wanted(string text) => new Strong(text).Preferred.X;
    }

    [Fact]
    public void What_changes_moves_the_others_and_what_was_placed_stays()
    {
        var note = new Label("一行");
        var inner = new Row(10) { Box(10, 30) };
        var column = new Column(10) { inner, note, Box(50, 20), Box(70, 70).At(300, 5) };
        Places(column);
        Assert.Equal(30 + 10 + note.Height + 10 + 20, column.Height);
        inner.Add(Box(10, 90));
        note.Active = false;
        App.Step(0.1f);
        Assert.Equal("0,0,30,90 0,100,50,20 300,5,70,70", Places(column.Children));
        Assert.Equal(120, column.Height);
    }

    /// <summary>As when a page opens with what it showed last, and is told better at once.</summary>
    [Fact]
    public void What_was_gone_only_while_it_was_arranged_gets_its_room_back()
    {
        var before = Box(20, 30);
        var row = new Row(10) { before, Box(50, 30) };
        Places(row);
        App.Step(0.1f);
        row.Active = before.Active = false;
        row.Active = true;
        before.Active = true;
        App.Step(0.1f);
        Assert.Equal("0,0,20,30 30,0,50,30", Places(row.Children));
    }

    [Fact]
    public void Parts_that_replace_others_of_the_same_size_are_placed()
    {
        var row = new Row(10) { Box(20, 20), Box(20, 20) };
        Places(row);
        App.Step(0.1f);
        foreach (var old in row.Children.ToArray()) old.DestroyNow();
        row.Add(Box(20, 20));
        row.Add(Box(20, 20));
        App.Step(0.1f);
        Assert.Equal("0,0,20,20 30,0,20,20", Places(row.Children));
    }

    [Fact]
    public void A_list_that_has_got_a_height_of_its_own_has_a_bar_as_high()
    {
        var list = new Scroll();
        var column = new Column(10) { list, Box(100, 50) }.Sized(400, 400);
        Places(column);
        list.SizeDelta = new(0, 120);
        App.Step(0.1f);
        Assert.Equal((120f, 120f), (list.Height, column.First<ScrollBar>()!.Height));
    }
}
