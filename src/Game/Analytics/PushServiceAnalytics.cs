using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>Tells the service that sends notifications who the player is, and of a few milestones.</summary>
public sealed class PushServiceAnalytics() : OutsideAnalytics("push")
{
    private const int MissionMilestone = 15, RankMilestone = 8;

    public override void SetGamerId(string gamerId)
    {
        base.SetGamerId(gamerId);
        Service.Report("user_properties", ("av", AppInfo.BuildNumber), ("uid", gamerId), ("did", AuthManager.Instance.DeviceAuthToken.GetSHA1()),
            ("dos", AppInfo.Platform.ToLowerInvariant()), ("dov", AppInfo.PlatformVersion), ("dma", AppInfo.Make), ("dmo", AppInfo.Model),
            ("adi", AppInfo.IdentifierForAdvertising("opt-out", "not-available", "not-initialized")));
    }

    public override void PlayerRankUp(Player player)
    {
        if (player.Stats?.Level == RankMilestone - 1) Service.Report("rank_8", ("r", RankMilestone));
    }

    public override void GuildApply(GuildInfo guildInfo) => Service.Report("guild_join", ("tag", guildInfo.DisplayTag));

    public override void MissionSuccess(StartMissionResponse startMission, Team team, Battle battle, MissionParentType missionParentType)
    {
        if (ConfigManager.Data.AnalyticsSettings.MissionMilestones?.GetValueOrDefault(startMission.MissionId) == MissionMilestone)
            Service.Report("level_up_15", ("lvl", startMission.MissionId));
    }

    public override void TutorialStep(string tutorialState)
    {
        if (tutorialState == SecondBattle) Service.Report("tutorial_complete", ("ts", 0));
    }
}
