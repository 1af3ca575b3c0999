namespace Vantorial.Engine;

/// <summary>Plays clips on its object, several at once if need be: later ones in its list write over earlier ones.</summary>
public sealed class ClipPlayer : Component, IAnimated, IContentCheck
{
    private readonly List<ClipState> _states = [];

    /// <summary>The one that is meant when no name is said.</summary>
    [Set] public AnimationClip? Clip { get; set; }

    /// <summary>Others that can be asked for by name.</summary>
    [Set] public List<AnimationClip> Clips { get; set; } = [];

    /// <summary>Starts <see cref="Clip"/> whenever the player is switched on.</summary>
    [Set] public bool PlaysAtOnce { get; set; } = true;

    /// <summary>How a clip stands on this player, or null if the player does not have it.</summary>
    public ClipState? this[string name]
    {
        get
        {
            if (FindClip(name) is not { } clip) return null;
            foreach (var state in _states)
                if (state.Clip == clip) return state;
            var made = new ClipState(this, clip);
            _states.Add(made);
            return made;
        }
    }

    /// <summary>Starts a clip from its beginning; those that run go on. A routine can yield the result to wait for the end.</summary>
    public ClipState Play(string? name = null)
    {
        var state = (name ?? Clip?.Name) is { } wanted ? this[wanted] : null;
        if (state is null) throw new ArgumentException($"the clip player on \"{Object.Path}\" has no clip {name}");
        state.Rewind();
        state.Enabled = true;
        return state;
    }

    /// <summary>All clips stand still where they are.</summary>
    public void Stop()
    {
        foreach (var state in _states) state.Enabled = false;
    }

    /// <summary>Shows what the enabled clips want at their times, without letting time pass.</summary>
    public void Sample()
    {
        foreach (var state in _states)
            if (state is { Enabled: true, Weight: < 1 }) state.Bound.GoHome();
        foreach (var state in _states)
        {
            if (!state.Enabled) continue;
            if (state.Weight < 1) state.Bound.Remember();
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
