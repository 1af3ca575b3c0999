using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Another player who can help. Resting and inactive players are covered by an overlay.</summary>
public sealed class HelperSelectionHeroCard : PlayerCard
{
    private Routine? _restingTimer;
    private Color _restingColor, _restingTitleColor;

    [Set] public SceneObject? InactiveGroup { get; init; }
    [Set] public SceneObject? RestingGroup { get; init; }
    [Set] public Label? RestingTitle { get; init; }

    /// <summary>The time until the player can help again, or what has to be done first.</summary>
    [Set] public Label? RestingLabel { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;

    protected override void OnCreated()
    {
        _restingColor = RestingLabel.Live()?.Color ?? Color.White;
        _restingTitleColor = RestingTitle.Live()?.Color ?? Color.White;
    }

    /// <param name="hasRewards">Whether the player has to claim the rewards of a mission before this ally can help again.</param>
    public void Setup(SocialBasicInfo socialInfo, bool suppressOverlays, bool hasRewards = false)
    {
        _restingTimer?.Stop();
        Show(socialInfo, socialInfo.InSameGuild(Player) ? socialInfo.Display : socialInfo.DisplayWithTag);
        var (isResting, isInactive) = suppressOverlays ? (false, false) : (hasRewards || socialInfo.IsResting(Data, Player), socialInfo.IsInactive(Data));
        if (RestingGroup.IsAlive()) RestingGroup.Active = isResting;
        if (InactiveGroup.IsAlive()) InactiveGroup.Active = isInactive && !isResting;
        Fade(isAway: (isResting && RestingGroup.IsAlive()) || (isInactive && InactiveGroup.IsAlive()));
        if (!isResting) return;
        if (RestingTitle.IsAlive()) RestingTitle.Color = VipManager.GetRestingColor(_restingTitleColor);
        if (!RestingLabel.IsAlive()) return;
        RestingLabel.Color = VipManager.GetRestingColor(_restingColor);
        var isAway = socialInfo.IsResting(Data, Player);
        if (RestingTitle.IsAlive()) RestingTitle.Object.Active = isAway;
        if (isAway) _restingTimer = StartRoutine(RestingUpdate(RestingLabel, socialInfo));
        else RestingLabel.Text = $"{ActivityMapController.ACTIVITY_MAP_COLLECT_REWARDS}";
    }

    private static IEnumerator RestingUpdate(Label label, SocialBasicInfo socialInfo)
    {
        while (true)
        {
            label.Text = $"{socialInfo.RestingTime(Data, Player):hh\\:mm\\:ss}";
            yield return Wait.Seconds(1);
        }
    }
}
