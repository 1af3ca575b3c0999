namespace Vantorial.Engine;

/// <summary>
/// Updates tweens and animations. Tweens run before routines, so that a routine continues in the frame in which its
/// tween ends. Animations run after routines, so that they show changes in the same frame.
/// </summary>
public sealed class Motion
{
    private readonly World _world;
    private readonly List<Tween> _tweens = [];
    private readonly List<IAnimated?> _animated = [];
    private bool _holes;

    public Motion(World world)
    {
        _world = world;
        var assets = world.Service<Assets>();
        var cache = world.Service<PictureCache>();
        assets.Register((from, path) => FigureData.Read(from, path, cache));
        assets.Register(MotionFiles.ReadClip);
        assets.Register(MotionFiles.ReadAnimator);
    }

    internal Clock Clock => _world.Clock;

    /// <summary>Cancels all tweens of a component, or of an object and its components. The values stay as they are.</summary>
    public void Cancel(EngineObject target)
    {
        for (var i = 0; i < _tweens.Count; i++)
            if (_tweens[i].Moves(target)) _tweens[i].Cancel();
    }

    internal void Start(Tween tween) => _tweens.Add(tween);

    internal void StepTweens()
    {
        // Callbacks may start new tweens. These are added to the end and start in the next frame.
        var count = _tweens.Count;
        for (var i = 0; i < count; i++) _tweens[i].Step();
        var kept = 0;
        for (var i = 0; i < _tweens.Count; i++)
            if (!_tweens[i].Ended) _tweens[kept++] = _tweens[i];
        _tweens.RemoveRange(kept, _tweens.Count - kept);
    }

    internal void Add(IAnimated animated) => _animated.Add(animated);

    internal void Remove(IAnimated animated)
    {
        var slot = _animated.IndexOf(animated);
        if (slot < 0) return;
        _animated[slot] = null;
        _holes = true;
    }

    internal void StepAnimations()
    {
        for (var i = 0; i < _animated.Count; i++)
        {
            if (_animated[i] is not { } animated) continue;
            try { animated.Animate(Clock.Delta); }
            catch (Exception error) { _world.Report(error, animated as Component); }
        }
        if (!_holes) return;
        _animated.RemoveAll(static animated => animated is null);
        _holes = false;
    }
}
