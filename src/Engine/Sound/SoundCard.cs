using SDL;
using static SDL.SDL3;

namespace Lamplight.Engine;

delegate void MixSound(Span<float> mix);

/// <summary>Keeps the sound card supplied from a small thread, a few hundredths of a second ahead.</summary>
sealed unsafe class SoundCard : IDisposable
{
    const int Frames = 512, Ahead = 3 * Frames * 2 * sizeof(float);

    readonly SDL_AudioStream* stream;
    readonly Thread thread;
    volatile bool closed;

    /// <summary>Null where there is no sound card: the game goes on silently.</summary>
    public static SoundCard? Open(MixSound mix)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return null;
        var form = new SDL_AudioSpec { channels = 2, format = SDL_AUDIO_F32, freq = Synth.Clip.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0);
        if (stream == null) { SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO); return null; }
        return new SoundCard(stream, mix);
    }

    SoundCard(SDL_AudioStream* stream, MixSound mix)
    {
        this.stream = stream;
        SDL_ResumeAudioStreamDevice(stream);
        thread = new Thread(() => Run(mix)) { IsBackground = true, Name = "mixer", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    void Run(MixSound mix)
    {
        var buffer = new float[Frames * 2];
        while (!closed)
        {
            while (!closed && SDL_GetAudioStreamQueued(stream) < Ahead)
            {
                mix(buffer);
                fixed (float* samples = buffer) SDL_PutAudioStreamData(stream, (nint)samples, buffer.Length * sizeof(float));
            }
            Thread.Sleep(4);
        }
    }

    public void Dispose()
    {
        closed = true;
        thread.Join();
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
