namespace Lamplight.Game;

// The lesson that runs. Whoever leaves in its midst, by whatever way, goes on with it.
partial class StorageData
{
    /// <summary>0 for none, and its last step that is done once and for all.</summary>
    public int _lesson, _lessonStep;

    public void BeginLesson(int lesson)
    {
        if (lesson != _lesson) SetLesson(lesson, 0);
    }

    public void SetLesson(int lesson, int step)
    {
        (_lesson, _lessonStep) = (lesson, step);
        Save();
    }
}
