using System.Collections;
using QV.Config;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the best guilds of a season, the place of the player's own, and the frame that it has won.</summary>
public sealed class GuildWarSeasonResultController : SceneController<GuildWarSeasonResultModel>, IStaticLocalizer
{
    private const float RowDelay = 0.15f, OwnRowDelay = 0.5f, EmblemDelay = 0.7f, SlideWay = 320;

    private static readonly LocalizedString
        GUILD_WAR_SEASON_RESULT_POSITION_FORMAT = LocalizedString.Create("GUILD_WAR_SEASON_RESULT_POSITION_FORMAT", "Final Position #{0:N0}/{1:N0}"),
        GUILD_WAR_SEASON_RESULT_POSITION_ALT_FORMAT = LocalizedString.Create("GUILD_WAR_SEASON_RESULT_POSITION_ALT_FORMAT", "Final Position #{0:N0}"),
        GUILD_WAR_SEASON_RESULT_TROPHIES = LocalizedString.Create("GUILD_WAR_SEASON_RESULT_TROPHIES",
            "Your trophies come along into the next season, {0:N0} of them at the most.");

    [Set] public required Label Title { get; init; }

    /// <summary>From the first place.</summary>
    [Set] public required GuildWarPlaceView[] PositionViews { get; init; }

    [Set] public required GuildWarPlaceView YourPositionView { get; init; }
    [Set] public required Label YourFinalPositionText { get; init; }

    /// <summary>The old emblem with the arrow to the new one.</summary>
    [Set] public required SceneObject Before { get; init; }

    // The guild's emblem in the frame of the last season, and in the one of this season.
    [Set] public required GuildWarFrameView EmblemBefore { get; init; }
    [Set] public required SceneObject Arrow { get; init; }
    [Set] public required GuildWarFrameView EmblemReward { get; init; }

    /// <summary>Hidden if the guild keeps its frame.</summary>
    [Set] public required SceneObject NewFrameText { get; init; }

    /// <summary>How many trophies the guild keeps.</summary>
    [Set] public required Label ElitePlayText { get; init; }

    [Set] public required DarkenButton LeaderboardButton { get; init; }
    [Set] public required DarkenButton ContinueButton { get; init; }

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return GuildWarSample.JoinMatch();
        callback(new GuildWarSeasonResultModel(ConfigManager.Data.GuildWarActivities.GetAt(0).Key));
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        var (info, activity, guild) = (Model.GuildWarInfo!, Model.GuildWarActivity, ProfileManager.Player.GuildInfo!);
        var place = GuildWarUtils.PlaceOf(info);
        Title.Text = $"{activity.Display}";
        foreach (var (index, view) in PositionViews.Index()) view.Setup(activity, index, info.Positions.GetValueOrDefault(index));
        YourPositionView.Setup(activity, place, info.Positions.GetValueOrDefault(place) ?? new(-1) { GuildInfo = guild });
        // The standings show the guild as it was during the season.
        var oldFrame = info.Positions.GetValueOrDefault(place)?.GuildInfo?.FrameAssetId ?? GuildWarUtils.FrameOf(info.PreviousGuildWarInfo);
        var newFrame = GuildWarUtils.FrameOf(info);
        EmblemBefore.Setup(guild, oldFrame);
        EmblemReward.Setup(guild, newFrame);
        NewFrameText.Active = newFrame != oldFrame;
        ElitePlayText.Text = GUILD_WAR_SEASON_RESULT_TROPHIES.Format(activity.MaxInitialGuildLeaderboardScore);

        // The standings may be those of a later season by now.
        var standing = GuildLeaderboardUtils.GetProfileLeaderboard(activity.GuildLeaderboardId, ProfileManager.Player);
        var isRecent = standing?.YourGuildPlacement == place;
        YourFinalPositionText.Text = isRecent ? GUILD_WAR_SEASON_RESULT_POSITION_FORMAT.Format(place + 1, standing!.TotalGuilds)
            : place < 0 ? "---" : GUILD_WAR_SEASON_RESULT_POSITION_ALT_FORMAT.Format(place + 1);
        Before.Active = LeaderboardButton.Object.Active = isRecent;
        LeaderboardButton.Setup(_ => SceneManager.Instance.PushScene(GuildWarUtils.ModelForStandings(activity)), null, "viewleaderboard");
        ContinueButton.Setup(_ => StartRoutine(Continue()), null, "continue");
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        foreach (var (index, view) in PositionViews.Reverse().Index()) view.Object.SlideFrom(new(SlideWay, 0), index * RowDelay);
        YourPositionView.Object.SlideFrom(new(SlideWay, 0), OwnRowDelay);
        Arrow.PopUp(EmblemDelay);
        EmblemReward.Object.PopUp(EmblemDelay + RowDelay);
        yield break;
    }

    private IEnumerator Continue()
    {
        Model.RemoveFromStack = true;
        yield return ThriftServer.Instance.Send(new GuildWarSeasonViewedResultsRequest(Model.SeasonActivityId)).Blocking();
        SceneManager.Instance.PopScene();
    }
}
