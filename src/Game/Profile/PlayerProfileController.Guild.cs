using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol.Guild;
using Vantorial.Engine;

namespace QV;

// The player's guild: invitations to the own one, and what its leaders can do with members and applicants.
public sealed partial class PlayerProfileController
{
    /// <summary>The size from which the mark of a new rank comes down.</summary>
    private const float StampSize = 2.2f;

    internal static readonly LocalizedString NOT_ALLOWED = LocalizedString.Create("NOT_ALLOWED", "NOT ALLOWED");

    private static readonly LocalizedString
        GUILD_REQUEST_HEADER = LocalizedString.Create("GUILD_REQUEST_HEADER", "Guild Request"),
        UPDATING = LocalizedString.Create("UPDATING", "Updating..."),
        PROMOTE = LocalizedString.Create("PROMOTE", "PROMOTE"),
        PROMOTING = LocalizedString.Create("PROMOTING", "Promoting..."),
        CANT_PROMOTE = LocalizedString.Create("CANT_PROMOTE", "CAN'T PROMOTE"),
        DEMOTE = LocalizedString.Create("DEMOTE", "DEMOTE"),
        DEMOTING = LocalizedString.Create("DEMOTING", "Demoting..."),
        CANT_DEMOTE = LocalizedString.Create("CANT_DEMOTE", "CAN'T DEMOTE"),
        CANNOT_MAKE_LEADER_FORMAT = LocalizedString.Create("CANNOT_MAKE_LEADER_FORMAT",
            "{0} must be Rank {1} or higher to be eligible for the {2} position. Please choose another player to serve as {2} "
            + "or else continue to serve as the esteemed leader of {3}.");

    [Set] public required GuildInfoView GuildSectionView { get; init; }
    [Set] public required Label GuildMemberRankText { get; init; }
    [Set] public required AsyncImage GuildMemberRankIcon { get; init; }
    [Set] public required DarkenButton ViewGuildButton { get; init; }
    [Set] public required ProfileActionBarView ProfileActionBarView { get; init; }

    private static Player You => ProfileManager.Player;
    private static GuildSettings Settings => ConfigManager.Data.GuildSettings;

    private static bool IsLeader => You.GuildBasicInfo?.MemberType == Settings.GuildLeaderType;
    private static bool IsOfficer => You.InGuild && GuildUtils.IsOfficer(Settings, You.GuildBasicInfo!.MemberType);

    /// <summary>Whether the shown player is still in your guild. The list of its members is polled, and the shown profile isn't.</summary>
    private bool IsMate => You.GuildMembers?.Exists(mate => mate.GamerId == GamerId) == true;

    private GuildMemberType MemberType => MemberTexts.GuildMemberType;
    private GuildMemberTypeDisplay MemberTexts => GuildUtils.DisplayOf(ConfigManager.Data, Player.GuildBasicInfo!.MemberType)!;

    private void ShowGuild()
    {
        GuildSectionView.Object.Active = Player.InGuild;
        if (Player.InGuild)
        {
            GuildSectionView.Setup(Player.GuildInfo, AssetLoader, []);
            GuildMemberRankText.Text = $"{MemberTexts.Display}";
            GuildMemberRankIcon.Setup(ConfigManager.Data.Assets.GetValueOrDefault(MemberTexts.IconAssetId));
            ViewGuildButton.Object.Active = Model.ShowViewGuildButton;
            ViewGuildButton.Setup(_ => OnViewGuildPressed());
        }
        SetupActionView();
        CollectionSectionView.GuildInviteButton.Setup(_ => GuildInvitePressed());
    }

    private void OnViewGuildPressed()
    {
        LogPress(Scene.GuildDetails, Player.GuildInfo!.GuildId);
        Screens.PushScene(GuildDetailsSceneModel.ViewPublicGuild(Player.GuildInfo, [], fromInvite: false));
    }

    // --- Invitations and applications

    private void GuildInvitePressed() =>
        GuildInviteFriendController.AskForMessage(this, Player.GetSocialBasicInfo()!, Scene.PlayerProfile, () =>
        {
            Model.HasSentGuildInvite = true;
            CollectionSectionView.SentGuildInvite();
        });

    private void AnswerApplicant(bool accept) =>
        GuildDetailsSceneController.ShowCustomApplicantMessageModal(this, GamerId, accept, Scene.PlayerProfile, static () =>
        {
            Screens.UpdateNavigationStackWithPlayerGuild();
            Screens.PopScene();
        });

    // --- Ranks in the guild

    private void SetupActionView()
    {
        var canAct = !Model.IsYou && Player.InGuild && IsOfficer && Player.GuildInfo!.GuildId == You.GuildInfo!.GuildId && IsMate;
        ProfileActionBarView.Object.Active = canAct;
        if (!canAct) return;
        ProfileActionBarView.Setup(Player, (PromotePressed, PromoteDisabledPressed), (DemotePressed, DemoteDisabledPressed),
            (KickPressed, KickDisabledPressed), (MakeLeaderPressed, MakeLeaderDisabledPressed));
    }

    private void PromotePressed() =>
        Confirm($"{PROMOTE}", IsLeader ? MemberTexts.LeaderPromoteFormat : MemberTexts.CoLeaderPromoteFormat, NextType(-1), PROMOTING, isPromotion: true);

    private void DemotePressed() =>
        Confirm($"{DEMOTE}", IsLeader ? MemberTexts.LeaderDemoteFormat : MemberTexts.CoLeaderDemoteFormat, NextType(1), DEMOTING, isPromotion: false);

    private void MakeLeaderPressed() =>
        Confirm(ProfileActionBarView.MakeLeaderText, MemberTexts.MakeLeaderFormat, Settings.GuildLeaderType, PROMOTING, isPromotion: true);

    private void KickPressed() => new ModalAnswer<object?>(kicked => ModalManager.Instance.PushModal(new KickMessageModalModel(Player)
    {
        KickButtonCallback = kicked,
    })).Then(this, _ => StartRoutine(RefreshAfterChange()));

    /// <summary>The leader only reads this if the rank can't change at all.</summary>
    private void PromoteDisabledPressed() =>
        Explain(IsLeader ? CANT_PROMOTE : NOT_ALLOWED, IsLeader ? MemberTexts.LeaderCannotPromoteFormat : MemberTexts.CoLeaderCannotPromoteFormat);

    private void DemoteDisabledPressed() =>
        Explain(IsLeader ? CANT_DEMOTE : NOT_ALLOWED, IsLeader ? MemberTexts.LeaderCannotDemoteFormat : MemberTexts.CoLeaderCannotDemoteFormat);

    private void KickDisabledPressed() => Explain(NOT_ALLOWED, MemberTexts.CoLeaderCannotKickMemberFormat);

    private void MakeLeaderDisabledPressed()
    {
        var leader = ConfigManager.Data.GuildMemberTypeDisplays[Settings.GuildLeaderType].Display;
        Explain(CANT_PROMOTE, CANNOT_MAKE_LEADER_FORMAT.Format(EscapedName, Settings.CreateRank, leader, RichText.Escape(You.GuildBasicInfo!.Display)));
    }

    private string EscapedName => RichText.Escape(ProfileSummaryView.NameOf(Player));

    private GuildMemberType NextType(int step)
    {
        var types = GuildUtils.SortedMemberTypes(ConfigManager.Data);
        return types[types.IndexOf(MemberType) + step];
    }

    private void Confirm(string action, LocalizedString question, GuildMemberType type, LocalizedString progress, bool isPromotion) =>
        AlertViewModalModel.Ask(action, question.Format(EscapedName), $"{LocalizedButtonStrings.CANCEL_UPPERCASE}", action).Then(this, isConfirmed =>
        {
            if (isConfirmed && IsMate) StartRoutine(ChangeType(type, progress, isPromotion));
        });

    private IEnumerator ChangeType(GuildMemberType type, LocalizedString progress, bool isPromotion)
    {
        var (former, hasChanged) = (MemberType, false);
        yield return GuildDetailsSceneController.DoRequestWithErrors(new GuildEditMemberTypeRequest(GamerId, type), $"{progress}", () => hasChanged = true);
        if (!hasChanged) yield break;
        if (isPromotion) Analytics.Instance.GuildPromote(You.GuildInfo!, GamerId, former, type, $"{Scene.PlayerProfile}");
        else Analytics.Instance.GuildDemote(You.GuildInfo!, GamerId, former, type, $"{Scene.PlayerProfile}");
        yield return RefreshAfterChange();
        GuildMemberRankIcon.Object.PopUp(from: StampSize);
    }

    private IEnumerator RefreshAfterChange()
    {
        Screens.UpdateNavigationStackWithPlayerGuild();
        yield return Refresh($"{UPDATING}");
    }

    private void Explain(LocalizedString header, LocalizedString reason) => Explain(header, reason.Format(EscapedName));

    internal static void Explain(LocalizedString header, string reason) =>
        AlertViewModalModel.Tell($"{header}", reason, $"{LocalizedButtonStrings.OK_UPPERCASE}");
}
