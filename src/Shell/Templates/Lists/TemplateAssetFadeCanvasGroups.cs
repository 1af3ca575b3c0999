using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Cross-fades between groups and skips inactive ones.</summary>
public sealed class TemplateAssetFadeCanvasGroups : TemplateFader
{
    private int _currentIndex = -1;

    /// <summary>The seconds for which each group is shown, except for the first one.</summary>
    [Set] public float ShowDuration { get; set; } = 4;
    [Set] public float FadeDuration { get; set; } = 0.2f;
    [Set] public Group[] CanvasGroups { get; set; } = [];

    protected override void OnCreated()
    {
        foreach (var group in CanvasGroups) group.Opacity = 0;
    }

    protected override IEnumerator DoAnimation()
    {
        while (true)
        {
            if (_currentIndex >= 0) yield return Wait.Seconds(ShowDuration);
            else if ((_currentIndex = FirstEnabledCanvasGroupObject(0)) >= 0) CanvasGroups[_currentIndex].Opacity = 1;

            var next = FirstEnabledCanvasGroupObject(_currentIndex + 1);
            if (next < 0 || next == _currentIndex) yield return null;
            else
            {
                var (shown, coming) = (CanvasGroups[_currentIndex], CanvasGroups[next]);
                _currentIndex = next;
                yield return FadeInItem(shown, coming, FadeDuration);
            }
        }
    }

    private int FirstEnabledCanvasGroupObject(int startIndex) =>
        NextIndex(startIndex, CanvasGroups, static group => group.IsAlive() && group.Object.ActiveInTree);
}
