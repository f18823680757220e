using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class STORY_OCCUR_ALL_Handler : HouseHandler<STORY_OCCUR_ALL_Data>
{
    protected override void Handle(STORY_OCCUR_ALL_Data d)
    {
        House._occurStories.Clear();
        foreach (var story in d.stories) House.AddStoryOccur(story, proceed: false);
    }
}

public sealed class STORY_OCCUR_ADD_Handler : HouseHandler<StoryOccurData>
{
    protected override void Handle(StoryOccurData d)
    {
        House.AddStoryOccur(d, proceed: true);
        EventController.Invoke(EnumEvent.OnLodgerStoryRefresh);
    }
}

public sealed class STORY_OCCUR_DEL_Handler : HouseHandler<STORY_OCCUR_DEL_Data>
{
    protected override void Handle(STORY_OCCUR_DEL_Data d) => House.DelStoryOccur(d.sid);
}

public sealed class STORY_READ_Handler : HouseHandler<STORY_READ_Data>
{
    protected override void Handle(STORY_READ_Data d)
    {
        House._unlockStories.AddRange(d.stories.Where(s => House.GetStoryData(s.sid) == null));
        EventController.Invoke(EnumEvent.OnLodgerStoryRefresh);
    }
}

partial class NetworkManager
{
    public void StoryRead(string story, Action? done = null) => Request("STORY_READ", new StoryRequestData { storyId = story }, done);
}
