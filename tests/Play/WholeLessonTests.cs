namespace Lamplight.Tests.Play;

public sealed class WholeLessonTests : Lessons
{
    /// <summary>The first morning without any trouble has a test of its own.</summary>
    public static IEnumerable<TheoryDataRow<int, Trouble>> All => Each(Trouble.None, Trouble.Leaves, Trouble.LosesLine).Skip(1);

    [Theory, MemberData(nameof(All))]
    public void All_lessons_run_from_end_to_end(int part, Trouble trouble) => PlayAll(part, trouble);
}

public sealed class LostTouchLessonTests : Lessons
{
    public static IEnumerable<TheoryDataRow<int, Trouble>> All => Each(Trouble.LosesTouch, Trouble.LosesAnswer);

    [Theory, MemberData(nameof(All))]
    public void No_lesson_ends_with_a_lost_touch(int part, Trouble trouble) => PlayAll(part, trouble);
}
