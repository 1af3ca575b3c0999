using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Cross-fades between its child objects in a loop.</summary>
public sealed class TemplateAssetFader : TemplateFader
{
    private int _index;

    /// <summary>The seconds for which each object is shown.</summary>
    [Set] public float HoldDuration { get; set; } = 3;
    [Set] public float FadeDuration { get; set; } = 1;

    /// <summary>Whether to deactivate objects while they are invisible.</summary>
    [Set] public bool DisableOnFadeOut { get; set; }

    [Set] public SceneObject[] GameObjects { get; set; } = [];

    protected override IEnumerator DoAnimation()
    {
        _index = NextFrom(_index);
        if (_index < 0) yield break;
        foreach (var item in GameObjects) Show(item, item == GameObjects[_index]);
        while (true)
        {
            var next = NextFrom(_index + 1);
            if (next < 0 || next == _index) yield break;
            var (shown, coming) = (GameObjects[_index], GameObjects[next]);
            PutAbove(shown, coming);
            yield return Wait.Seconds(HoldDuration);
            if (!shown.IsAlive() || !coming.IsAlive()) continue;
            _index = next;
            coming.Active = true;
            yield return FadeInItem(shown.GetOrAdd<Group>(), coming.GetOrAdd<Group>(), FadeDuration);
            Show(shown, false);
        }
    }

    private void Show(SceneObject sceneObject, bool isShown)
    {
        if (!sceneObject.IsAlive()) return;
        sceneObject.GetOrAdd<Group>().Opacity = isShown ? 1 : 0;
        sceneObject.Active = isShown || !DisableOnFadeOut;
    }

    private int NextFrom(int start) => NextIndex(start, GameObjects, static item => item.IsAlive());

    private static void PutAbove(SceneObject upper, SceneObject lower)
    {
        var (from, to) = (upper.SiblingIndex, lower.SiblingIndex);
        if (from > to) return;
        upper.SiblingIndex = to;
        lower.SiblingIndex = from;
    }
}
