using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its direct child texts one after another, with a cross-fade.</summary>
public sealed class FadeBetweenChildren : Component
{
    private readonly List<SceneObject> _children = [];
    private SceneObject? _current;
    private int _index = -1;
    private Routine? _fader;

    /// <summary>The seconds for which each text is shown.</summary>
    [Set] public float HoldSeconds { get; set; } = 3;
    [Set] public float FadeSeconds { get; set; } = 1;

    /// <summary>Restarts with the children that are active now. If the object is hidden, it restarts when it is shown.</summary>
    public void Activate()
    {
        _fader?.Stop();
        SnapToAlphaValue(_current, 1);
        InitChildren();
        if (Object.ActiveInTree) _fader = StartRoutine(FadeCR());
    }

    protected override void OnFirstFrame() => Activate();

    /// <summary>Routines end when the object is hidden, so the animation restarts here.</summary>
    protected override void OnEnabled()
    {
        if (_fader is not null) Activate();
    }

    private static void SnapToAlphaValue(SceneObject? sceneObject, float a)
    {
        if (sceneObject.Live()?.Get<Label>() is { } text) text.Color = text.Color.WithAlpha(a);
    }

    private void InitChildren()
    {
        _children.Clear();
        (_current, _index) = (null, -1);
        foreach (var child in Object.Children)
        {
            if (!child.IsAlive() || !child.Active || child.Get<Label>() is null) continue;
            _children.Add(child);
            SnapToAlphaValue(child, _children.Count == 1 ? 1 : 0);
        }
        if (_children.Count > 0) (_current, _index) = (_children[0], 0);
    }

    private bool IsShown(SceneObject? child) => child.IsAlive() && child.Parent == Object && child.Active;

    private IEnumerator FadeCR()
    {
        while (true)
        {
            yield return Wait.Seconds(HoldSeconds);
            if (_children.Count == 0) yield break;
            if (_index >= 0 && !IsShown(_current))
            {
                _children.RemoveAt(_index);
                _current = null;
                if (_children.Count == 0) yield break;
            }
            _index = (_index + 1) % _children.Count;
            var next = _children[_index];
            if (!next.IsAlive() || next == _current) SnapToAlphaValue(_current, 1);
            else
            {
                for (var t = 0f; t < 1;)
                {
                    t = Math.Clamp(t + Clock.Delta / FadeSeconds, 0, 1);
                    var eased = PennerEasingFunctions.QuadEaseInOut(t, 0, 1, 1);
                    SnapToAlphaValue(_current, 1 - eased);
                    SnapToAlphaValue(next, eased);
                    yield return null;
                }
                _current = next;
            }
            if (_children.Count < 2) yield break;
        }
    }
}
