namespace Vantorial.Engine;

/// <summary>Plays clips on its object. Several can play at once; those started later override earlier ones.</summary>
public sealed class ClipPlayer : Component, IAnimated, IContentCheck
{
    private readonly List<ClipState> _states = [];

    /// <summary>The default clip.</summary>
    [Set] public AnimationClip? Clip { get; set; }

    /// <summary>Further clips, played by name.</summary>
    [Set] public List<AnimationClip> Clips { get; set; } = [];

    /// <summary>Whether <see cref="Clip"/> starts when the player is enabled.</summary>
    [Set] public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Returns the playback state of a clip, or null if the player doesn't have the clip.</summary>
    public ClipState? this[string name]
    {
        get
        {
            if (FindClip(name) is not { } clip) return null;
            foreach (var state in _states)
                if (state.Clip == clip) return state;
            var created = new ClipState(this, clip);
            _states.Add(created);
            return created;
        }
    }

    /// <summary>Starts a clip from the beginning. Other clips continue. Yield the result to wait for the end.</summary>
    public ClipState Play(string? name = null)
    {
        var state = (name ?? Clip?.Name) is { } wanted ? this[wanted] : null;
        if (state is null) throw new ArgumentException($"the clip player on \"{Object.Path}\" has no clip {name}");
        state.Rewind();
        state.Enabled = true;
        return state;
    }

    /// <summary>Stops all clips at their current time.</summary>
    public void Stop()
    {
        foreach (var state in _states) state.Enabled = false;
    }

    /// <summary>Applies all enabled clips at their current times, without advancing them.</summary>
    public void Sample()
    {
        foreach (var state in _states)
            if (state is { Enabled: true, Weight: < 1 }) state.Bound.RestoreInitial();
        foreach (var state in _states)
        {
            if (!state.Enabled) continue;
            if (state.Weight < 1) state.Bound.CaptureCurrent();
            state.Bound.Apply(state.Time, state.Weight);
        }
    }

    IEnumerable<string> IContentCheck.FindMistakes() =>
        Clips.Prepend(Clip).OfType<AnimationClip>().SelectMany(clip => BoundClip.FindMistakes(clip, Object));

    void IAnimated.Animate(float seconds)
    {
        for (var i = 0; i < _states.Count; i++)
            if (_states[i].Enabled) _states[i].Advance(seconds);
        Sample();
        foreach (var state in _states)
            if (state.Ended) state.Enabled = false;
    }

    protected override void OnEnabled()
    {
        World.Motion.Add(this);
        if (PlaysAtOnce && Clip is not null) Play();
    }

    protected override void OnDisabled() => World.Motion.Remove(this);

    internal AnimationClip? FindClip(string name)
    {
        if (Clip?.Name == name) return Clip;
        foreach (var clip in Clips)
            if (clip.Name == name) return clip;
        return null;
    }
}
