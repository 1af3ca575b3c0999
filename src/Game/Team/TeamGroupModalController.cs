using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the player's groups of teams, and those that the subscription would add.</summary>
public sealed class TeamGroupModalController : ScalingModalController<TeamGroupModalModel>, IStaticLocalizer
{
    private const float RowHeight = 50, Frame = 76, MostHeight = 520;

    private static readonly LocalizedString GROUP_SELECTED_FORMAT = LocalizedString.Create("GROUP_SELECTED_FORMAT", "Group {0} selected");
    private static readonly LocalizedString GROUP_NAME_FORMAT = LocalizedString.Create("GROUP_NAME_FORMAT", "GROUP {0}");
    private static readonly LocalizedString GROUP_VIPLOCKED_FORMAT = LocalizedString.Create("GROUP_VIPLOCKED_FORMAT", "Unlocks at VIP Rank {0}");
    private static readonly LocalizedString GROUP_VIP_INACTIVE = LocalizedString.Create("GROUP_VIP_INACTIVE", "Requires Active VIP");

    [Set] public required LayoutRect Popup { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required Label ResultsText { get; init; }
    [Set] public required SceneObject ButtonContainer { get; init; }

    protected override Transform ScaledPanel => Popup;

    public override string GetName() => nameof(TeamGroupModalController);

    public override SceneModel DebugSceneModel() => new TeamGroupModalModel(0);

    public override IEnumerator SetupLayout()
    {
        CloseButton.Setup(_ => OnScrimPressedCallback());
        ResultsText.Text = GROUP_SELECTED_FORMAT.Format(Model.TeamGroupIndex + 1);
        var player = ProfileManager.Player;
        var open = TeamUtil.Instance.TeamGroupList.Count;
        for (var group = 0; group < open; group++) AddGroup(group, "", OnGroupButtonPressed);

        // Groups from a former subscription are kept, so only the levels that would add further ones are listed.
        var (isVip, level) = (player.VipInfo is { Active: true }, player.Stats?.VipLevel ?? 0);
        var granted = ConfigManager.Data.PlayerLevelCurveAt(player.Stats?.Level ?? 0).MaxGroups + player.GetVipAdditionalGroups(level);
        foreach (var (index, vip) in ConfigManager.Data.VipLevelCurve.Index().Skip(isVip ? level + 1 : 0).Where(static vip => vip.Item.AdditionalGroups >= 1))
        {
            granted += vip.AdditionalGroups;
            if (granted <= open) continue;
            // A new subscription doesn't bring the group if that takes a level that the player has never reached.
            AddGroup(ButtonContainer.Children.Count, isVip ? GROUP_VIPLOCKED_FORMAT.Format(vip.Level) : $"{GROUP_VIP_INACTIVE}", _ =>
                ModalManager.Instance.PushModal(index > level
                    ? VipInfoModalModel.CreateLowLevelModel($"{vip.Level}")
                    : VipInfoModalModel.CreateExclusiveModel($"{LocalizedStoreStrings.STORE_CURRENCIES_VIP_THIS}")));
        }
        Popup.SetSize(Axis.Vertical, Math.Min(MostHeight, Frame + RowHeight * ButtonContainer.Children.Count));
        yield break;
    }

    private static void OnGroupButtonPressed(int group)
    {
        UIPreferences.Instance.DefaultTeamGroupIndex = group;
        ModalManager.Instance.PopModal();
    }

    /// <param name="locked">Why the player doesn't have the group, or an empty text.</param>
    private void AddGroup(int group, string locked, Action<int> pressed)
    {
        var row = ButtonContainer.Make("team/group").Need<TeamGroupRow>();
        row.Show(GROUP_NAME_FORMAT.Format(group + 1), locked, isSelected: group == Model.TeamGroupIndex);
        row.Button.Setup(_ => pressed(group));
    }
}
