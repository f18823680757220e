using SDL;
using static SDL.SDL3;

namespace Lamplight.Engine;

/// <summary>
/// Keeps the sound card supplied from a small thread, some hundredths of a second ahead. Where there is none it waits until one is plugged in;
/// one that is pulled out is SDL's care, which goes over to another or to none.
/// </summary>
sealed unsafe class SoundCard : IDisposable
{
    const int Frame = 2 * sizeof(float), Least = 3 * Mixer.Block, Most = 16 * Mixer.Block;

    readonly Mixer mixer;
    readonly Thread thread;
    readonly ManualResetEvent closed = new(false);
    SDL_AudioStream* stream;
    volatile int ahead = Least;
    volatile bool open, wanted;

    /// <summary>Null where the system knows no sound at all.</summary>
    public static SoundCard? Find(Mixer mixer)
    {
        // With smaller bites a tap would be heard a hundredth of a second sooner, and a busy machine would crackle more than twice as often.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "1024"u8);
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? new SoundCard(mixer) : null;
    }

    SoundCard(Mixer mixer)
    {
        this.mixer = mixer;
        thread = new Thread(Run) { IsBackground = true, Name = "mixer", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>Seconds between the mix and the ear.</summary>
    public double Delay => ahead / (double)Mixer.Rate;

    /// <summary>True as soon as there is a card; from then on it alone moves the mixer.</summary>
    public bool Takes()
    {
        if (open) wanted = true;
        return wanted;
    }

    void Run()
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
        var form = new SDL_AudioSpec { channels = 2, format = SDL_AUDIO_F32, freq = Mixer.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0);
        if (stream == null) return false;
        int bite;
        if (SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &form, &bite) && form.freq > 0)
            ahead = Math.Clamp((int)(2L * bite * Mixer.Rate / form.freq), Least, Most);
        return true;
    }

    void Supply()
    {
        var buffer = new float[2 * Mixer.Block];
        bool begun = false;
        do
        {
            int queued = SDL_GetAudioStreamQueued(stream) / Frame;
            // It ran dry: the machine is busy, or another card takes larger bites.
            if (begun && queued == 0) ahead = Math.Min(ahead + Mixer.Block, Most);
            for (; queued < ahead; queued += Mixer.Block) Put(buffer);
            begun = true;
        }
        while (!closed.WaitOne(4));

        // The last that is heard fades away too.
        mixer.Muted = true;
        for (int i = 0; i < 3; i++) Put(buffer);
        for (int i = 0; i < 50 && SDL_GetAudioStreamQueued(stream) > 0; i++) Thread.Sleep(4);
    }

    void Put(float[] buffer)
    {
        mixer.Mix(buffer);
        fixed (float* samples = buffer) SDL_PutAudioStreamData(stream, (nint)samples, buffer.Length * sizeof(float));
    }

    public void Dispose()
    {
        closed.Set();
        thread.Join();
        if (stream != null) SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        closed.Dispose();
    }
}
