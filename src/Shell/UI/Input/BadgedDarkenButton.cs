using Vantorial.Engine;

namespace QV;

/// <summary>A button with a badge that shows a number or a mark.</summary>
public class BadgedDarkenButton : DarkenButton
{
    private const float JumpScale = 1.5f, JumpSeconds = 0.5f;

    private Image? _badgeIcon;
    private Label? _badgeText;
    private int _badgeCount;
    private bool _alwaysEnable;
    private string _zeroCountString = "";

    /// <summary>The badge's image and text.</summary>
    [Set] public string? BadgeTemplate { get; set; }

    public override void Setup(Action<object?>? callback, object? param = null, string? analyticsDetails = null)
    {
        base.Setup(callback, param, analyticsDetails);
        if (string.IsNullOrEmpty(BadgeTemplate) || _badgeIcon.IsAlive()) return;
        var badge = Object.Make(BadgeTemplate);
        _badgeIcon = badge.GetBelow<Image>(inactiveToo: true);
        _badgeText = badge.GetBelow<Label>(inactiveToo: true);
        RefreshBadge();
    }

    /// <param name="enable">Whether to show the badge with <paramref name="zeroString"/> if the count is 0.</param>
    public void BadgeWithCount(int count, bool enable = false, string? zeroString = null)
    {
        zeroString ??= "";
        if ((count, enable, zeroString) == (_badgeCount, _alwaysEnable, _zeroCountString)) return;
        var isNews = count > _badgeCount;
        (_badgeCount, _alwaysEnable, _zeroCountString) = (count, enable, zeroString);
        RefreshBadge();
        if (isNews) BounceBadge();
    }

    /// <summary>Draws attention to the badge, if it is visible.</summary>
    public void BounceBadge()
    {
        if (!_badgeIcon.IsAlive() || !_badgeIcon.Enabled || !Object.ActiveInTree) return;
        _badgeIcon.Transform.LocalScale = new(JumpScale);
        _badgeIcon.Transform.ScaleTo(1, JumpSeconds, Ease.Bounce, unscaled: true);
    }

    public void RefreshBadge()
    {
        var shown = _badgeCount > 0 || _alwaysEnable;
        if (_badgeIcon.IsAlive()) _badgeIcon.Enabled = shown;
        if (!_badgeText.IsAlive()) return;
        _badgeText.Text = _badgeCount > 0 ? Util.Format("{0:N0}", _badgeCount) : _zeroCountString;
        _badgeText.Enabled = shown;
    }
}
