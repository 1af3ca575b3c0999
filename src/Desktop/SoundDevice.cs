using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>Plays the mixer's output on the system's audio device. Without one, the game runs silently until there is one.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    private readonly Mixer _mixer;
    private readonly GCHandle _self;
    private SDL_AudioStream* _stream;
    private bool _isOpened;
    private float[] _samples = new float[4096];

    public SoundDevice(Mixer mixer)
    {
        _mixer = mixer;
        _self = GCHandle.Alloc(this);
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        Update();
    }

    /// <summary>Call it once per frame. Some computers have no device until headphones are plugged in.</summary>
    public void Update()
    {
        if (_isOpened || Unsafe_SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK) is null) return;
        _isOpened = true;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(_self));
        _mixer.IsHeard = _stream is not null && SDL_ResumeAudioStreamDevice(_stream);
    }

    /// <summary>Prepares enough sound for a moment in which the game stands still.</summary>
    public void PlayAhead()
    {
        const int samples = Mixer.Rate / 10 * 2;
        if (_stream is null || !SDL_LockAudioStream(_stream)) return;
        Feed(_stream, samples);
        SDL_UnlockAudioStream(_stream);
    }

    public void Dispose()
    {
        _mixer.IsHeard = false;
        // Waits for a running callback.
        if (_stream is not null) SDL_DestroyAudioStream(_stream);
        _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint self, SDL_AudioStream* stream, int missing, int total) =>
        ((SoundDevice)GCHandle.FromIntPtr(self).Target!).Feed(stream, missing / sizeof(float));

    private void Feed(SDL_AudioStream* stream, int count)
    {
        if (count > _samples.Length) _samples = new float[count];
        _mixer.Render(_samples.AsSpan(0, count));
        fixed (float* samples = _samples) SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
    }
}
