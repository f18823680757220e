using System.Reflection;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class LessonTableTests
{
    /// <summary>Each step of the tables can be played: what it does and waits for has a name that somebody knows.</summary>
    [Fact]
    public void Steps_name_only_what_is_there()
    {
        using var player = new Player(enter: false);
        var tables = ConfigManager.Instance;
        var used = tables._cfgTutorials.Select(row => row.ui).Where(ui => ui != "" && !ui.StartsWith("t_card_")).ToHashSet();
        Assert.Empty(used.Except(tables._lessonTasks.Keys));
        Assert.Empty(tables._lessonTasks.Keys.Except(used));
        foreach (var (name, task) in tables._lessonTasks)
        {
            Assert.True(UITutorialData.Knows(task.kind), $"{name}: {task.kind}");
            foreach (var deed in new[] { task.when, task.done }.Where(d => d != "").Concat(task.start).Concat(task.tap).Concat(task.tick).Concat(task.end))
                Assert.True(LessonDeeds.Knows(deed), $"{name}: {deed}");
            if (task.@event != "") Assert.True(Enum.TryParse<EnumEvent>(task.@event, out _), $"{name}: {task.@event}");
            foreach (var panel in task.panel.Split(' ', StringSplitOptions.RemoveEmptyEntries)) Assert.True(UIManager.Has(Enum.Parse<UIType>(panel)), $"{name}: {panel}");
        }
    }

    [Fact]
    public void Named_controls_belong_to_their_panels()
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        using var player = new Player(enter: false);
        foreach (var place in LessonTouches.Places)
        {
            var (panel, part) = place.Split('.') is [var first, var second] ? (first, second) : (place, "");
            Assert.True(UIManager.Has(Enum.Parse<UIType>(panel)), place);
            if (!part.StartsWith("On") && !part.StartsWith("Show")) continue;
            bool found = false;
            for (var kind = UIManager.GetUI(Enum.Parse<UIType>(panel))!.GetType(); kind != null; kind = kind.BaseType!) found |= kind.GetMethod(part, any | BindingFlags.DeclaredOnly) != null;
            Assert.True(found, place);
        }
    }

    [Fact]
    public void Pages_of_the_guide_book_are_shown_one_after_the_other()
    {
        using var player = new Player();
        UIGuidePage.Show([15, 999, 10]);
        player.Wait(0.5f);
        player.See("松一点，紧一点");
        player.SeeNot("明白了");
        player.Picture("guide-page");
        player.Tap("next");
        player.Wait(0.2f);
        player.Picture("guide-page-thrown");
        player.Wait(1);
        player.See("不速之客");
        player.Tap("明白了");
        Assert.Null(UIGuidePage.Shown);
        player.NoErrors();
    }
}
