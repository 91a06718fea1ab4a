using SDL;
using static SDL.SDL3;

namespace Qov.Engine;

/// <summary>
/// Keeps the system's sound queue filled from the mixer, on a thread of its own. While nothing changes, a third of a second
/// lies ready: a busy machine or a garbage collection is not heard. When something changes, what was queued is taken back
/// and mixed anew, so a click is heard at once all the same.
/// </summary>
public sealed unsafe class SoundDevice : IDisposable
{
    const int BytesPerFrame = 2 * sizeof(float);
    const double Ahead = 0.32;

    readonly Mixer mixer;
    readonly SDL_AudioStream* stream;
    float[] block = [];
    readonly AutoResetEvent wake = new(false);
    readonly Thread thread;
    volatile bool ended;

    SoundDevice(Mixer mixer, SDL_AudioStream* stream)
    {
        this.mixer = mixer;
        this.stream = stream;
        thread = new Thread(Run) { Name = "sound", IsBackground = true, Priority = ThreadPriority.Highest };
        thread.Start();
        SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Opens the system's usual sound device; null, with the reason, where there is none.</summary>
    public static SoundDevice? Open(Mixer mixer, out string? reason)
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "512"u8);
        SDL_AudioSpec spec;
        SDL_AudioStream* stream = null;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            if (SDL_GetAudioDeviceFormat(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, null))
                mixer.Rate = spec.freq;
            spec = SpecOf(mixer.Rate);
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, null, 0);
        }
        reason = stream == null ? SDL_GetError() : null;
        return stream == null ? null : new SoundDevice(mixer, stream);
    }

    /// <summary>Tells the mixer how far the listener is, and lets what the game changed be heard. Once a frame.</summary>
    public void Update()
    {
        mixer.Heard(mixer.Position - Queued);
        if (mixer.Changed)
            wake.Set();
    }

    /// <summary>Falls silent in the middle of what is heard, or goes on from there.</summary>
    public void Rest(bool rests)
    {
        if (rests)
            SDL_PauseAudioStreamDevice(stream);
        else
            SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>A sound that was waited for can now begin. From any thread.</summary>
    public void Refresh()
    {
        mixer.Refresh();
        wake.Set();
    }

    public void Dispose()
    {
        ended = true;
        wake.Set();
        thread.Join();
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        wake.Dispose();
    }

    int Queued => SDL_GetAudioStreamQueued(stream) / BytesPerFrame;

    static SDL_AudioSpec SpecOf(int rate) => new() { format = SDL_AUDIO_F32, channels = 2, freq = rate };

    void Run()
    {
        while (!ended)
        {
            if (mixer.Changed || DeviceRate() != mixer.Rate)
                TakeBack();
            while (Queued < Ahead * mixer.Rate && !mixer.Changed)
                Put();
            mixer.Heard(mixer.Position - Queued);
            wake.WaitOne((int)(Ahead * 300));
        }
    }

    void TakeBack()
    {
        SDL_LockAudioStream(stream); // the device waits meanwhile: only for what it needs next
        try
        {
            if (mixer.GoBack(mixer.Position - Queued))
                SDL_ClearAudioStream(stream);
            if (DeviceRate() is var rate && rate != mixer.Rate)
            {
                mixer.Rate = rate;
                var spec = SpecOf(rate);
                SDL_SetAudioStreamFormat(stream, &spec, null);
            }
            for (int i = 0; i < 3; i++)
                Put();
        }
        finally
        {
            SDL_UnlockAudioStream(stream);
        }
    }

    int DeviceRate()
    {
        SDL_AudioSpec device;
        return SDL_GetAudioStreamFormat(stream, null, &device) ? device.freq : mixer.Rate;
    }

    void Put()
    {
        if (block.Length != mixer.Block * 2)
            block = new float[mixer.Block * 2];
        mixer.Render(block);
        fixed (float* data = block) SDL_PutAudioStreamData(stream, (nint)data, block.Length * sizeof(float));
    }
}
