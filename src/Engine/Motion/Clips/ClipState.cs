namespace Vantorial.Engine;

/// <summary>The playback state of a clip on one player.</summary>
public sealed class ClipState : IWait
{
    private readonly ClipPlayer _player;
    private Playhead _playhead;

    internal BoundClip Bound { get; }

    public AnimationClip Clip => Bound.Clip;
    public float Length => Clip.Length;
    public bool Enabled { get; set; }
    public float Speed { get; set; } = 1;

    /// <summary>Below 1, the clip's values are blended with those of earlier clips, or with the initial ones.</summary>
    public float Weight { get; set; } = 1;

    public bool Loops { get => _playhead.Loops; set => _playhead.Loops = value; }

    /// <summary>Setting the time doesn't trigger the calls in between.</summary>
    public float Time { get => _playhead.Time; set => _playhead.Seek(value, Clip.CallTimes); }

    /// <summary>Whether a non-looping clip has reached its end. Its last values stay.</summary>
    public bool Ended => _playhead.Ended;

    bool IWait.KeepWaiting => Enabled && !Ended && _player.IsAlive() && _player.IsRunning;

    internal ClipState(ClipPlayer player, AnimationClip clip)
    {
        _player = player;
        Bound = new BoundClip(clip, player.Object);
        _playhead = new Playhead(clip.Length, clip.Loops);
    }

    public void Rewind() => Time = 0;

    internal void Advance(float seconds)
    {
        _playhead.Advance(seconds * Speed);
        while (Enabled && _playhead.Pass(Clip.CallTimes) is >= 0 and var call) Bound.Call(call);
    }
}
