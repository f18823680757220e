using SDL;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>
/// Keeps the sound card supplied from a small thread, some hundredths of a second ahead. Where there is none it waits until one is plugged in;
/// one that is pulled out is SDL's care, which goes over to another or to none.
/// Under Linux the sound system is a program that may hang, or end and come back: there the small thread begins it, and begins it anew.
/// </summary>
sealed unsafe class SoundCard : IDisposable
{
    const int Frame = 2 * sizeof(float), Least = 3 * Mixer.Block, Most = 16 * Mixer.Block;
    /// <summary>Milliseconds for which the game waits for a sound system that does not answer.</summary>
    const int Patience = 1000;
    /// <summary>After so many rounds, some 2 s, it is asked whether anybody still listens.</summary>
    const int Rounds = 500;
    static readonly bool apart = OperatingSystem.IsLinux();
    /// <summary>SDL has one for all games of this process.</summary>
    static readonly Lock systems = new();

    readonly Mixer mixer;
    readonly Thread thread;
    readonly ManualResetEvent closed = new(false);
    readonly AutoResetEvent halted = new(false), begun = new(false);
    SDL_AudioStream* stream;
    SDL_AudioDeviceID[] known = [];
    volatile int ahead = Least;
    volatile bool lost, begins, open, wanted;

    /// <summary>Null where the system knows no sound at all; under Linux that shows only later.</summary>
    public static SoundCard? Find(Mixer mixer) => apart || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? new SoundCard(mixer) : null;

    SoundCard(Mixer mixer)
    {
        this.mixer = mixer;
        thread = new Thread(Run) { IsBackground = true, Name = "mixer", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>Seconds between the mix and the ear.</summary>
    public double Delay => ahead / (double)Mixer.Rate;

    /// <summary>True while there is a card: it alone moves the mixer then.</summary>
    public bool Takes()
    {
        if (begins)
        {
            // SDL bears no other calls from here meanwhile.
            begins = false;
            begun.Reset();
            halted.Set();
            begun.WaitOne(Patience);
        }
        if (open) wanted = true;
        return wanted && !lost;
    }

    void Run()
    {
        if (!apart) { Play(); return; }
        bool there = false;
        for (bool first = true; ; first = false)
        {
            // Where the sound system hangs this takes as long as it does.
            Leave();
            begins = true;
            if (WaitHandle.WaitAny([closed, halted]) == 0) break;
            open = wanted = lost = false;
            lock (systems)
            {
                if (there) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
                there = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            }
            begun.Set();
            if (first && !there) return;
            // By another way it would take the card from everybody else.
            if (first) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
            if (there) Play();
            lost = true;
            // Each try may hold up the game: only the first comes at once.
            if (closed.WaitOne(first ? 0 : 10_000)) break;
        }
        Leave();
        lock (systems)
            if (there) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    void Leave()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
        known = [];
    }

    void Play()
    {
        while (!Open())
            if (closed.WaitOne(2000)) return;
        open = true;
        while (!wanted)
            if (closed.WaitOne(4)) return;
        SDL_ResumeAudioStreamDevice(stream);
        Supply();
    }

    bool Open()
    {
        // ALSA would fill the console with complaints.
        if (SDL_GetCurrentAudioDriver() == "alsa" && !(Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p").Any())) return false;
        // With smaller bites a tap would be heard a hundredth of a second sooner, and a busy machine would crackle more than twice as often.
        // PulseAudio halves them and asks for them bit by bit: they have to be larger, and less has to wait before them.
        bool bits = SDL_GetCurrentAudioDriver() == "pulseaudio";
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, bits ? "2048"u8 : "1024"u8);
        var form = new SDL_AudioSpec { channels = 2, format = SDL_AUDIO_F32, freq = Mixer.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0);
        if (stream == null) return false;
        int bite;
        if (SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &form, &bite) && form.freq > 0)
            ahead = Math.Clamp((int)((bits ? 1L : 2L) * bite * Mixer.Rate / form.freq), Least, Most);
        return true;
    }

    void Supply()
    {
        var buffer = new float[2 * Mixer.Block];
        bool begun = false;
        int rounds = 0, still = 0;
        do
        {
            int queued = SDL_GetAudioStreamQueued(stream) / Frame;
            // It ran dry: the machine is busy, or another card takes larger bites.
            if (begun && queued == 0) ahead = Math.Min(ahead + Mixer.Block, Most);
            still = queued < ahead ? 0 : still + 1;
            for (; queued < ahead; queued += Mixer.Block) Put(buffer);
            begun = true;
            if (apart && (still >= Rounds || ++rounds % Rounds == 0 && IsLost())) return;
        }
        while (!closed.WaitOne(4));

        // The last that is heard fades away too.
        mixer.Muted = true;
        for (int i = 0; i < 3; i++) Put(buffer);
        for (int i = 0; i < 50 && SDL_GetAudioStreamQueued(stream) > 0; i++) Thread.Sleep(4);
    }

    /// <summary>SDL goes over to another card and forgets the old one. One that is gone and yet remembered shows that it did not.</summary>
    bool IsLost()
    {
        int count;
        var cards = SDL_GetAudioPlaybackDevices(&count);
        var now = new SDL_AudioDeviceID[count];
        for (int i = 0; i < count; i++) now[i] = cards[i];
        SDL_free(cards);
        var gone = known.Except(now).Where(card => SDL_GetAudioDeviceName(card) != null).ToArray();
        known = [.. now, .. gone];
        return gone.Length > 0;
    }

    void Put(float[] buffer)
    {
        mixer.Mix(buffer);
        fixed (float* samples = buffer) SDL_PutAudioStreamData(stream, (nint)samples, buffer.Length * sizeof(float));
    }

    public void Dispose()
    {
        closed.Set();
        // One that hangs keeps its thread, and nothing else.
        if (!thread.Join(2 * Patience)) return;
        if (!apart)
        {
            Leave();
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
        closed.Dispose();
    }
}
