using SDL;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>Hands the mixer's samples to the machine's speakers. Without any, nothing happens and nobody minds.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    /// <summary>Enough to bridge a busy moment, too little to be heard as a delay.</summary>
    private const int FramesAhead = Mixer.Rate / 20;

    private readonly SDL_AudioStream* _stream;
    private readonly Thread? _thread;
    private volatile bool _isOpen = true;

    public SoundDevice(Mixer mixer)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return;
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Mixer.Rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (_stream is null) return;
        SDL_ResumeAudioStreamDevice(_stream);
        _thread = new Thread(() => Feed(mixer)) { IsBackground = true, Name = "Sound", Priority = ThreadPriority.AboveNormal };
        _thread.Start();
    }

    public void Dispose()
    {
        _isOpen = false;
        _thread?.Join();
        if (_stream is not null) SDL_DestroyAudioStream(_stream);
    }

    private void Feed(Mixer mixer)
    {
        var piece = new float[1024];
        while (_isOpen)
        {
            while (SDL_GetAudioStreamQueued(_stream) < FramesAhead * 2 * sizeof(float))
            {
                mixer.Render(piece);
                fixed (float* samples = piece) SDL_PutAudioStreamData(_stream, (nint)samples, piece.Length * sizeof(float));
            }
            Thread.Sleep(5);
        }
    }
}
