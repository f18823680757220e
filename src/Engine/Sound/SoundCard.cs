using SDL;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>
/// Keeps the sound card supplied from a small thread, some hundredths of a second ahead. Where there is none it waits until one is plugged in;
/// one that is pulled out is SDL's care, which goes over to another or to none.
/// Under Linux the sound system is a program that may hang, or end and come back: there the thread begins it, ends when it is gone, and another follows.
/// </summary>
sealed unsafe class SoundCard : IDisposable
{
    const int Frame = 2 * sizeof(float), Least = 3 * Mixer.Block, Most = 16 * Mixer.Block;
    /// <summary>Milliseconds for which the game waits for a sound system that does not answer, and from one try to the next: each may cost a frame.</summary>
    const int Patience = 1000, Pause = 10_000;
    /// <summary>After so many rounds, half a second, in which it takes nothing a card hangs.</summary>
    const int Still = 125;
    static readonly bool apart = OperatingSystem.IsLinux();
    /// <summary>SDL has one for all games of this process; a thread that hangs keeps it.</summary>
    static readonly Lock system = new();

    /// <summary>Who moves the mixer.</summary>
    enum Turn { Game, Offered, Card }

    readonly Mixer mixer;
    readonly ManualResetEvent closed = new(false);
    Thread thread;
    long next;
    SDL_AudioStream* stream;
    volatile int ahead = Least;
    volatile Turn turn;

    /// <summary>Null where the system knows no sound at all; under Linux that may change.</summary>
    public static SoundCard? Find(Mixer mixer) => apart || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? new SoundCard(mixer) : null;

    SoundCard(Mixer mixer)
    {
        this.mixer = mixer;
        thread = Begin();
    }

    Thread Begin()
    {
        next = Environment.TickCount64 + Pause;
        var begun = new ManualResetEventSlim();
        var thread = new Thread(() => Run(begun)) { IsBackground = true, Name = "mixer", Priority = ThreadPriority.AboveNormal };
        thread.Start();
        // SDL bears no other calls from here meanwhile.
        begun.Wait(Patience);
        return thread;
    }

    /// <summary>Seconds between the mix and the ear.</summary>
    public double Delay => ahead / (double)Mixer.Rate;

    /// <summary>To be asked in each frame. True while there is a card: it alone moves the mixer then.</summary>
    public bool Takes()
    {
        if (!thread.IsAlive && Environment.TickCount64 >= next) thread = Begin();
        if (turn == Turn.Offered) turn = Turn.Card;
        return turn == Turn.Card;
    }

    void Run(ManualResetEventSlim begun)
    {
        lock (system)
        {
            // What is left of one that has ended goes first.
            if (apart) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            bool there = !apart || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            begun.Set();
            if (there) Play();
            turn = Turn.Game;
            // Where the sound system hangs this takes as long as it does.
            SDL_DestroyAudioStream(stream);
            stream = null;
        }
    }

    void Play()
    {
        while (!Open())
            if (closed.WaitOne(2000) || CameLater()) return;
        SDL_ResumeAudioStreamDevice(stream);
        var buffer = new float[2 * Mixer.Block];
        bool begun = false;
        int still = 0, rounds = 0, lost = 0;
        do
        {
            int queued = SDL_GetAudioStreamQueued(stream) / Frame;
            still = queued < ahead ? 0 : still + 1;
            if (turn == Turn.Card)
            {
                // It ran dry: the machine is busy, or another card takes larger bites.
                if (begun && queued == 0) ahead = Math.Min(ahead + Mixer.Block, Most);
                for (; queued < ahead; queued += Mixer.Block) Put(buffer);
                begun = true;
                if (apart && still >= Still) turn = Turn.Game;
            }
            else if (turn == Turn.Game && still == 0) turn = Turn.Offered;
            // About once a second. Going over to another card may take a moment.
            if (apart && ++rounds % 250 == 0) lost = still < Still && IsListed() ? 0 : lost + 1;
            if (lost == 3) return;
        }
        while (!closed.WaitOne(4));

        // The last that is heard fades away too.
        mixer.Muted = true;
        for (int i = 0; i < 3; i++) Put(buffer);
        for (int i = 0; i < 50 && SDL_GetAudioStreamQueued(stream) > 0; i++) Thread.Sleep(4);
    }

    /// <summary>Without a program for sound SDL turns to ALSA, and stays there when one begins.</summary>
    static bool CameLater() =>
        SDL_GetCurrentAudioDriver() == "alsa" && File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "", "pulse", "native"));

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
        // By ALSA it would later take the card from everybody else.
        if (apart && SDL_GetCurrentAudioDriver() is var driver and not "alsa") SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
        int bite;
        if (SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &form, &bite) && form.freq > 0)
            ahead = Math.Clamp((int)((bits ? 1L : 2L) * bite * Mixer.Rate / form.freq), Least, Most);
        return true;
    }

    /// <summary>When the sound system has ended, SDL plays on into nothing, on a card that it no longer lists.</summary>
    bool IsListed()
    {
        var name = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream));
        using var cards = SDL_GetAudioPlaybackDevices();
        for (int i = 0; i < cards?.Count; i++)
            if (SDL_GetAudioDeviceName(cards[i]) == name) return true;
        return false;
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
        closed.Dispose();
        // Another game may have it by now.
        if (!system.TryEnter()) return;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        system.Exit();
    }
}
