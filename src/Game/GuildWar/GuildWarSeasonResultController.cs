using System.Collections;
using QV.Config;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the best guilds of a season, and the place of the player's own.</summary>
public sealed class GuildWarSeasonResultController : SceneController<GuildWarSeasonResultModel>, IStaticLocalizer
{
    private static readonly LocalizedString GUILD_WAR_SEASON_RESULT_POSITION_ALT_FORMAT =
        LocalizedString.Create("GUILD_WAR_SEASON_RESULT_POSITION_ALT_FORMAT", "Final Position #{0:N0}");

    [Set] public required Label Title { get; init; }

    /// <summary>From the first place.</summary>
    [Set] public required GuildWarPlaceView[] PositionViews { get; init; }

    [Set] public required GuildWarPlaceView YourPositionView { get; init; }
    [Set] public required Label YourFinalPositionText { get; init; }
    [Set] public required DarkenButton ContinueButton { get; init; }

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return GuildWarSample.JoinMatch();
        callback(new GuildWarSeasonResultModel(ConfigManager.Data.GuildWarActivities.GetAt(0).Key));
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        var info = Model!.GuildWarInfo!;
        var place = GuildWarUtils.PlaceOf(info);
        Title.Text = $"{Model.GuildWarActivity.Display}";
        foreach (var (index, view) in PositionViews.Index()) view.Setup(index, info.Positions.GetValueOrDefault(index));
        YourPositionView.Setup(place, info.Positions.GetValueOrDefault(place));
        YourFinalPositionText.Text = place < 0 ? "---" : GUILD_WAR_SEASON_RESULT_POSITION_ALT_FORMAT.Format(place + 1);
        ContinueButton.Setup(_ => StartRoutine(Continue()), null, "continue");
        yield break;
    }

    private IEnumerator Continue()
    {
        Model!.RemoveFromStack = true;
        yield return ThriftServer.Instance.Send(new GuildWarSeasonViewedResultsRequest(Model.SeasonActivityId)).Blocking();
        SceneManager.Instance.PopScene();
    }
}
