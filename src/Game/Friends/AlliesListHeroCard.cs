using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A friend. The card of a friend who is inactive has a note.</summary>
public sealed class AlliesListHeroCard : PlayerCard
{
    private const float RemoveSeconds = 0.1f;

    private static readonly LocalizedString ALLIES_LIST_INACTIVE = LocalizedString.Create("ALLIES_LIST_INACTIVE", "(Inactive)");

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required DarkenButton RemoveButton { get; init; }
    [Set] public required Label IconText { get; init; }

    /// <param name="overlayText">Says where the friend is. Empty for friends who are here.</param>
    public void Setup(SocialBasicInfo friend, string overlayText)
    {
        Show(friend, friend.DisplayWithTag);
        IconText.Text = friend.IsInactive(ConfigManager.Data) ? $"{ALLIES_LIST_INACTIVE}" : overlayText;
        Fade(isAway: IconText.Text != "");
    }

    public void ShowRemoveButton(bool isShown, bool immediate)
    {
        var (button, size) = (RemoveButton.Transform, isShown ? 1f : 0);
        button.CancelTweens();
        if (immediate) button.LocalScale = new(size);
        else button.ScaleTo(size, RemoveSeconds, Ease.Linear);
    }
}
