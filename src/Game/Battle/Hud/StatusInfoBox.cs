using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Explains a status icon while it is touched.</summary>
public sealed class StatusInfoBox : Component, IStaticLocalizer, IUpdate
{
    private const float FadeTime = 0.2f;

    private static readonly LocalizedString STORED_GEMS_TITLE = LocalizedString.Create("STORED_GEMS_TITLE", "Stored Gems");
    private static readonly LocalizedString STORED_GEMS_DESCRIPTION =
        LocalizedString.Create("STORED_GEMS_DESCRIPTION", "These Gems will be added to your next attack.");

    private Tween? _infoBoxAnim;
    private bool _isOpen;

    /// <summary>The object whose pivot is animated to slide the box in.</summary>
    [Set] public required SceneObject Container { get; init; }

    [Set] public required Group Group { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Description { get; init; }
    [Set] public required Image Icon { get; init; }

    public void Open(Picture? icon, string title, string description)
    {
        (Icon.Picture, Icon.Visible) = (icon, icon is not null);
        (Title.Text, Description.Text) = (title, description);
        Container.Active = _isOpen = true;
        Slide(0, 1, Ease.BackOut);
    }

    public void OpenStoredGems() => Open(null, $"{STORED_GEMS_TITLE}", $"{STORED_GEMS_DESCRIPTION}");

    public void Close()
    {
        _isOpen = false;
        if (Container.Active) Slide(Group.Opacity, 0, Ease.In, () => Container.Active = false);
    }

    public void Update()
    {
        // An icon that disappears while it is touched doesn't report the release.
        if (_isOpen && World.Pointer.Touches.Count == 0) Close();
    }

    protected override void OnCreated() => Container.Active = false;

    private void Slide(float from, float to, Ease ease, Action? then = null)
    {
        _infoBoxAnim?.Cancel();
        Show(from);
        _infoBoxAnim = this.Count(from, to, FadeTime, Show, ease, then: then);

        void Show(float part)
        {
            Container.Rect.Pivot = new Vector2(0.5f, 1 - 0.5f * part);
            Group.Opacity = part;
        }
    }
}
