namespace Lamplight.Engine;

partial class FigurePlayer
{
    /// <summary>A hair early is on time: 48 frames are 0.8 seconds.</summary>
    const float Hair = 0.0001f;

    readonly Track?[] tracks = new Track?[2];
    readonly Queue<Track>[] queues = [new(), new()];

    /// <summary>Multiplied into the speed of all animations.</summary>
    public float Speed = 1;

    public event Action<Track>? Started;
    /// <summary>At the end of every pass of every play that was not replaced before.</summary>
    public event Action<Track>? Completed;
    public event Action<string>? Event;

    public Track? Current(int layer) => tracks[layer];

    /// <summary>Plays an animation at once, on layer 0 for the body or 1 over it. Null when the figure has none of that name.</summary>
    public Track? Play(int layer, string animation, bool loop = true)
    {
        if (Data.MoveOf(animation) is not { } move) return null;
        queues[layer].Clear();
        var track = new Track(this, layer, move, loop);
        Start(track);
        return track;
    }

    /// <summary>Plays an animation when those before it have ended; a loop ends with its present pass.</summary>
    public Track? Queue(int layer, string animation, bool loop = true)
    {
        if (Data.MoveOf(animation) is not { } move) return null;
        var track = new Track(this, layer, move, loop);
        if (tracks[layer] is null or { Complete: true } && queues[layer].Count == 0) Start(track); else queues[layer].Enqueue(track);
        return track;
    }

    /// <summary>Ends a layer without a word to anybody.</summary>
    public void Clear(int layer)
    {
        queues[layer].Clear();
        if (tracks[layer] == null) return;
        Replace(layer, null);
    }

    void Start(Track track)
    {
        Replace(track.Layer, track);
        Tell(track.Started);
        Tell(Started, track);
    }

    void Replace(int layer, Track? track)
    {
        // Whoever was not seen a moment ago has no pose to come out of.
        if (unseen < Blend) { Settle(); pose.Keep(); blended = 0; }
        tracks[layer] = track;
        HasChanged();
    }

    /// <summary>Lets time pass. The pose is worked out only when somebody looks, so whoever is out of sight costs next to nothing.</summary>
    public void Advance(float seconds)
    {
        blended += seconds;
        unseen += seconds;
        HasMoved();
        foreach (var track in tracks)
            if (track is { Complete: false } && !Rests(track)) Advance(track, seconds);
    }

    bool Rests(Track track) => Data.IsThing && track.Loop && queues[track.Layer].Count == 0 && App.Current.Calm;

    void Advance(Track track, float seconds)
    {
        int layer = track.Layer;
        while (seconds > 0 && track.Speed * Speed is > 0 and var speed)
        {
            float from = track.Time, to = from + seconds * speed;
            bool ends = to > track.Length - Hair;
            if (ends) to = track.Length;
            seconds = ends ? seconds - Math.Max(0, to - from) / speed : 0;
            track.MoveTo(to);
            foreach (var key in track.Move.Events)
            {
                if (key.Time < from || key.Time >= to && !ends) continue;
                Tell(track.Event, key.Name!);
                Tell(Event, key.Name!);
                if (tracks[layer] != track) return;
            }
            if (!ends) return;

            if (track.Loop && queues[layer].Count == 0) track.MoveTo(0); else track.Complete = true;
            Tell(track.Completed);
            Tell(Completed, track);
            if (tracks[layer] != track || track.Length <= 0) return;
            if (!track.Complete) continue;
            if (!queues[layer].TryDequeue(out var next)) return;
            Start(next);
            if (tracks[layer] != next) return;
            track = next;
        }
    }

    // Each listener by itself: one that fails must not silence the others, nor stop the figure.

    static void Tell(Action? told)
    {
        foreach (var one in Delegate.EnumerateInvocationList(told)) App.Guard(one);
    }

    static void Tell<T>(Action<T>? told, T what)
    {
        foreach (var one in Delegate.EnumerateInvocationList(told))
            try { one(what); }
            catch (Exception e) { Log.Error(e); }
    }
}
