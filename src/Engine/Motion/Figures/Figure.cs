using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Draws and animates a figure made of parts on a skeleton. One unit in its files is one unit of local space; the feet
/// are at the origin. The pose is updated after all updates of the frame, followed by <see cref="Posed"/>.
/// </summary>
public sealed class Figure : Drawable, ILateUpdate, IContentCheck
{
    /// <summary>The default blend time between two animations, in seconds.</summary>
    public const float DefaultMix = 0.12f;

    private const float ShadowFlatness = 0.17f;
    private static readonly Color ShadowColor = new(2 / 255f, 15 / 255f, 22 / 255f, 0.5f);

    private readonly Queue<(FigureAnimation Animation, bool Loops)> _queue = new();
    private FigureData? _data;
    private string? _baseAnimation;  // The animation to return to after Act, or after a change of Data.
    private FigureAnimation? _animation;
    private Playhead _playhead;
    private float _speed = 1;
    private int _started;

    private bool[] _shown = [];
    private bool _frenzy;

    // The bones relative to their parents, now and at the start of the current animation, then their transforms in the
    // figure's space.
    private BonePose[] _poses = [], _previous = [];
    private Matrix3x2[] _places = [];
    private float _mixed, _mix;
    private Box _bounds;
    private bool _stalePose, _staleBounds;

    /// <summary>
    /// The skeleton, parts and animations. After a change the current animation continues if the new data has it;
    /// otherwise the rest pose is shown.
    /// </summary>
    [Set]
    public FigureData? Data
    {
        get => _data;
        set
        {
            if (_data == value) return;
            _data = value;
            var bones = value?.Bones.Count ?? 0;
            (_poses, _previous, _places) = (new BonePose[bones], new BonePose[bones], new Matrix3x2[bones]);
            _shown = value is null ? [] : [.. value.Parts.Select(part => !part.Hidden)];
            ShowFrenzy();
            Animation = _baseAnimation;
        }
    }

    /// <summary>The name of the current animation, or null for the rest pose. It is kept when <see cref="Data"/> changes.</summary>
    [Set]
    public string? Animation
    {
        get => _animation?.Name ?? _baseAnimation;
        set
        {
            Stop();
            _baseAnimation = value;
            if (value is not null && _data?.FindAnimation(value) is { } animation) Begin(animation, animation.Loops, 0);
        }
    }

    /// <summary>The playback speed; 0 pauses.</summary>
    [Set] public float Speed { get => _speed; set => _speed = Math.Max(0, value); }

    /// <summary>Whether parts are replaced by their frenzy variants, where they have one.</summary>
    [Set]
    public bool Frenzy
    {
        get => _frenzy;
        set
        {
            if (_frenzy == value) return;
            _frenzy = value;
            ShowFrenzy();
        }
    }

    /// <summary>The width of the shadow on the ground, in units; 0 for none.</summary>
    [Set] public float Shadow { get; set; }

    /// <summary>Raised by events of the animation, such as "Attack" at the moment of the strike.</summary>
    public event Action<string>? EventRaised;

    /// <summary>Raised after the bones were updated for this frame.</summary>
    public event Action<Figure>? Posed;

    /// <summary>Whether a non-looping animation has finished. The figure keeps its last pose.</summary>
    public bool Ended => _animation is null || _playhead.Ended;

    public override Picture? ShownPicture => _data?.Sheet;

    public override Box Bounds
    {
        get
        {
            Pose();
            if (_staleBounds) _bounds = Measure();
            _staleBounds = false;
            return _bounds;
        }
    }

    /// <summary>Starts an animation and clears the queue.</summary>
    /// <param name="loops">By default, as set in the figure's file.</param>
    /// <param name="mix">The duration of the blend from the current pose, in seconds.</param>
    /// <returns>Yield this to wait until the animation has ended or was replaced.</returns>
    public IWait Play(string name, bool? loops = null, float mix = DefaultMix)
    {
        _queue.Clear();
        if (Find(name) is not { } animation) return new Playing(this, -1);
        Begin(animation, loops ?? animation.Loops, mix);
        return new Playing(this, _started);
    }

    /// <summary>Plays an animation once, then returns to the last looping one.</summary>
    public IWait PlayOnce(string name)
    {
        var act = Play(name, loops: false);
        if (_baseAnimation is not null) Queue(_baseAnimation);
        return act;
    }

    /// <summary>Plays an animation after the current one has ended or completed its loop.</summary>
    public void Queue(string name, bool? loops = null)
    {
        if (Find(name) is not { } animation) return;
        if (_animation is null) Begin(animation, loops ?? animation.Loops, DefaultMix);
        else _queue.Enqueue((animation, loops ?? animation.Loops));
    }

    /// <summary>Shows the rest pose.</summary>
    public void Stop()
    {
        _queue.Clear();
        _baseAnimation = null;
        _animation = null;
        _started++;
        Array.Fill(_poses, BonePose.Rest);
        _stalePose = true;
    }

    /// <summary>Advances only this figure. With 0, it just updates the objects that follow its bones.</summary>
    public void Advance(float seconds)
    {
        if (_animation is not null) Move(seconds);
        if (Posed is null) return;
        Pose();
        Posed.Invoke(this);
    }

    public void LateUpdate() => Advance(Clock.Delta * _speed);

    public void ShowPart(string name, bool shown = true)
    {
        if (_data?.FindPart(name) is >= 0 and var part) _shown[part] = shown;
        else World.Log.Warning($"the figure \"{Object.Path}\" has no part {name}");
        _staleBounds = true;
    }

    /// <summary>
    /// Returns the current position of a bone's joint in local space, and its rotation from the rest pose in degrees
    /// counter-clockwise.
    /// </summary>
    /// <returns>Whether the figure has such a bone.</returns>
    public bool TryGetBone(string name, out Vector2 place, out float turn)
    {
        var bone = _data?.FindBone(name) ?? -1;
        (place, turn) = bone < 0 ? default : GetBone(bone);
        return bone >= 0;
    }

    internal (Vector2 Place, float Turn) GetBone(int bone)
    {
        Pose();
        var place = Vector2.Transform(_data!.Bones[bone].Joint, _places[bone]);
        return (place, float.RadiansToDegrees(MathF.Atan2(_places[bone].M12, _places[bone].M11)));
    }

    /// <summary>Returns the world position of a bone's joint, or of the figure itself if it has no such bone.</summary>
    public Vector3 BonePosition(string name) => Transform.ToWorld(TryGetBone(name, out var place, out _) ? new(place, 0) : Vector3.Zero);

    protected internal override void Draw(Painter painter)
    {
        if (_data is null || Color.A * painter.Opacity <= 0) return;
        Pose();
        var (opacity, blend, material) = (painter.Opacity, painter.Blend, painter.Material);
        var isFiltered = material is { Effect.IsFilter: true };
        if (Shadow > 0) painter.Skia.DrawOval(0, 0, Shadow / 2, Shadow * ShadowFlatness / 2, painter.Brush(ShadowColor.WithAlpha(ShadowColor.A * Color.A)));
        // Parts overlap, so a translucent figure is first drawn into a layer and then blended as a whole.
        if (Color.A * opacity >= 1 && blend == BlendMode.Normal && !isFiltered)
        {
            DrawParts(painter, Color);
            return;
        }
        var bounds = Bounds;
        painter.Skia.SaveLayer(new SKRect(bounds.Left, bounds.Bottom, bounds.Right, bounds.Top), painter.Tint(Color));
        (painter.Opacity, painter.Blend, painter.Material) = (1, BlendMode.Normal, isFiltered ? null : material);
        DrawParts(painter, Color.White);
        (painter.Opacity, painter.Blend, painter.Material) = (opacity, blend, material);
        painter.Skia.Restore();
    }

    private void DrawParts(Painter painter, Color tint)
    {
        var (canvas, parts) = (painter.Skia, _data!.Parts);
        tint *= painter.Light;
        for (var i = 0; i < _shown.Length; i++)
        {
            if (!IsDrawn(i)) continue;
            var part = parts[i];
            ref readonly var place = ref _places[part.Bone];
            canvas.Save();
            canvas.Concat(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
            painter.DrawRegion(_data.Sheet, part.Region, part.Bounds, tint);
            canvas.Restore();
        }
    }

    private void ShowFrenzy()
    {
        for (var i = 0; i < _shown.Length; i++)
            if (_data!.Parts[i].Frenzied is >= 0 and var twin) (_shown[i], _shown[twin]) = (!_frenzy, _frenzy);
        _staleBounds = true;
    }

    IEnumerable<string> IContentCheck.FindMistakes() =>
        _baseAnimation is { } name && _data is { } data && data.FindAnimation(name) is null
            ? [$"the figure has no animation \"{name}\"{Guess.For(name, data.Animations.Select(animation => animation.Name))}"] : [];

    private FigureAnimation? Find(string name)
    {
        if (_data?.FindAnimation(name) is { } animation) return animation;
        World.Log.Warning($"the figure \"{Object.Path}\" has no animation {name}");
        return null;
    }

    private void Begin(FigureAnimation animation, bool loops, float mix)
    {
        if (loops) _baseAnimation = animation.Name;
        Pose();
        _poses.CopyTo(_previous, 0);
        (_mix, _mixed) = (mix, 0);
        _animation = animation;
        _playhead = new Playhead(animation.Length, loops);
        _started++;
        _stalePose = true;
    }

    private void Move(float seconds)
    {
        var (started, animation) = (_started, _animation!);
        if (_queue.Count > 0) _playhead.Loops = false;
        _playhead.Advance(seconds);
        _mixed += seconds;
        _stalePose = true;
        while (_playhead.Pass(animation.EventTimes) is >= 0 and var moment)
        {
            EventRaised?.Invoke(animation.Events[moment].Name);
            if (_started != started) return;
        }
        if (_playhead.Ended && _queue.TryDequeue(out var next)) Begin(next.Animation, next.Loops, DefaultMix);
    }

    private void Pose()
    {
        if (!_stalePose || _data is null) return;
        _stalePose = false;
        _staleBounds = true;
        _animation?.Sample(_playhead.Time, _poses);
        if (_mixed < _mix)
            for (var i = 0; i < _poses.Length; i++) _poses[i] = BonePose.Mix(_previous[i], _poses[i], Ease.InOut.At(_mixed / _mix));
        for (var i = 0; i < _places.Length; i++)
        {
            var bone = _data.Bones[i];
            _places[i] = _poses[i].Matrix(bone.Joint);
            if (bone.Parent >= 0) _places[i] *= _places[bone.Parent];
        }
    }

    private bool IsDrawn(int part) => _shown[part] && MathF.Abs(_places[_data!.Parts[part].Bone].GetDeterminant()) > 1e-6f;

    private Box Measure()
    {
        if (_data is null) return default;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        if (Shadow > 0) (min, max) = (new Vector2(-Shadow, -Shadow * ShadowFlatness) / 2, new Vector2(Shadow, Shadow * ShadowFlatness) / 2);
        for (var i = 0; i < _shown.Length; i++)
        {
            if (!IsDrawn(i)) continue;
            var part = _data.Parts[i].Bounds;
            for (var corner = 0; corner < 4; corner++)
            {
                var point = Vector2.Transform(
                    new((corner & 1) == 0 ? part.Left : part.Right, (corner & 2) == 0 ? part.Bottom : part.Top), _places[_data.Parts[i].Bone]);
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            }
        }
        return min.X > max.X ? default : Box.Between(min, max);
    }

    /// <summary>Also ends when the figure is disabled, so that routines don't wait forever.</summary>
    private sealed class Playing(Figure figure, int number) : IWait
    {
        public bool KeepWaiting => figure.IsAlive() && figure.IsRunning && figure._started == number && !figure._playhead.Ended;
    }
}
