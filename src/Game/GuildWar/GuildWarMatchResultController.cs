using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows who has won a match, the best players, and the trophies.</summary>
public sealed class GuildWarMatchResultController : GuildWarMatchController<GuildWarMatchResultModel>, IStaticLocalizer
{
    private const float AnimationDelay = 0.5f, AnimationDuration = 0.5f, EmblemWay = 110, RibbonDelay = 0.2f;
    private const float StandWay = 90, StandDelay = 0.12f, LoserOpacity = 0.55f;

    private static readonly LocalizedString
        GUILD_WAR_RESULT_VICTORY = LocalizedString.Create("GUILD_WAR_RESULT_VICTORY", "VICTORY"),
        GUILD_WAR_RESULT_DEFEAT = LocalizedString.Create("GUILD_WAR_RESULT_DEFEAT", "DEFEAT"),
        GUILD_WAR_RESULT_DRAW = LocalizedString.Create("GUILD_WAR_RESULT_DRAW", "DRAW");

    [Set] public required GuildWarMatchDetailsView GuildStats { get; init; }

    /// <summary>The own one comes first.</summary>
    [Set] public required SceneObject[] Emblems { get; init; }

    /// <summary>Behind the emblems. The loser has none.</summary>
    [Set] public required SceneObject[] Lights { get; init; }

    [Set] public required Label Title { get; init; }

    /// <summary>Behind the title, for a victory, a defeat and a draw.</summary>
    [Set] public required SceneObject[] Ribbons { get; init; }

    /// <summary>Hidden if nobody has defeated anybody.</summary>
    [Set] public required SceneObject TopVictorsItem { get; init; }

    // From the best.
    [Set] public required SceneObject[] TopVictors { get; init; }
    [Set] public required Figure[] TopFigures { get; init; }
    [Set] public required Label[] TopNames { get; init; }

    [Set] public required Label YourTrophyCount { get; init; }

    /// <summary>How the trophies have changed.</summary>
    [Set] public required Label Change { get; init; }
    [Set] public required SceneObject Gain { get; init; }
    [Set] public required SceneObject Loss { get; init; }

    [Set] public required DarkenButton OurGuildButton { get; init; }
    [Set] public required DarkenButton TheirGuildButton { get; init; }
    [Set] public required DarkenButton ContinueButton { get; init; }

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        GuildWarMatchDetails match = null!;
        yield return GuildWarSample.LoadMatch(loaded => match = loaded);
        foreach (var player in match.OurPlayers.Take(3)) player.WavesCleared = 7;
        match.SetWithResponse(new()
        {
            OurResult = new(135, 35), TheirResult = new(80, -12),
            ResultTopPlayers = [.. match.OurPlayers.Take(3).Select(static player => player.SocialBasicInfo)],
        });
        callback(new GuildWarMatchResultModel(match));
    }

    protected override void ShowMatch()
    {
        GuildStats.Setup(Match, AssetLoader, []);
        var outcome = Match.IsWinner(GuildWarMatch.Side.Ours) ? 0 : Match.IsWinner(GuildWarMatch.Side.Theirs) ? 1 : 2;
        // The loser's emblem is dark.
        foreach (var (side, emblem) in Emblems.Index()) emblem.GetOrAdd<Group>().Opacity = outcome == 1 - side ? LoserOpacity : 1;
        foreach (var (side, light) in Lights.Index()) light.Active = outcome != 1 - side;
        Title.Text = $"{new[] { GUILD_WAR_RESULT_VICTORY, GUILD_WAR_RESULT_DEFEAT, GUILD_WAR_RESULT_DRAW }[outcome]}";
        foreach (var (index, ribbon) in Ribbons.Index()) ribbon.Active = index == outcome;
        TopVictorsItem.Active = Match.ResultTopPlayers.Count > 0;
        foreach (var (place, stand) in TopVictors.Index())
        {
            var player = Match.ResultTopPlayers.ElementAtOrDefault(place);
            stand.Active = player is not null;
            if (player is null) continue;
            TopNames[place].Text = player.Display;
            if (player.GetProfileHero(ConfigManager.Data) is { ConfigHero: not null } leader)
                TopFigures[place].Object.Need<AsyncSkeleton>().Setup(leader.HeroAsset.BundleId, leader.HeroAsset.GetAnimAssetPath(), AssetType.HeroAnimated);
        }
        var (final, delta) = (Match.GetResultScore(GuildWarMatch.Side.Ours), Match.GetResultScoreDelta(GuildWarMatch.Side.Ours));
        (Gain.Active, Loss.Active, Change.Object.Active) = (delta > 0, delta < 0, delta != 0);
        Change.Text = Util.Format(delta > 0 ? "+{0:N0}" : "{0:N0}", delta);
        var isAnimated = delta != 0 && Model.AnimateResults && !Model.IsSeen;
        ShowTrophies(isAnimated ? final - delta : final);
        if (isAnimated) CountTrophies(final - delta, final);
        OurGuildButton.Setup(_ => ShowGuild(GuildWarMatch.Side.Ours), null, "viewours");
        TheirGuildButton.Setup(_ => ShowGuild(GuildWarMatch.Side.Theirs), null, "viewtheirs");
        ContinueButton.Setup(_ => StartRoutine(Continue()), null, "continue");
    }

    /// <summary>The emblems drop in, the ribbon unrolls, and the steps rise from the floor.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (Model.IsSeen) yield break;
        foreach (var emblem in Emblems) emblem.SlideFrom(new(0, EmblemWay));
        Title.Object.PopUp(RibbonDelay);
        foreach (var ribbon in Ribbons.Where(static ribbon => ribbon.Active)) ribbon.PopUp(RibbonDelay);
        foreach (var (index, stand) in TopVictors.Reverse().Index()) stand.SlideFrom(new(0, -StandWay), RibbonDelay + index * StandDelay);
        foreach (var seal in new[] { Gain, Loss, Change.Object }.Where(static seal => seal.Active)) seal.PopUp(AnimationDelay + AnimationDuration);
    }

    private void ShowTrophies(long count) => YourTrophyCount.Text = Util.Format("{0:N0}", count);

    private void CountTrophies(long from, long to)
    {
        Model.AnimateResults = false;
        this.Count(0, 1, AnimationDuration, part => ShowTrophies(from + (long)((to - from) * part)), delay: AnimationDelay);
    }

    private void ShowGuild(GuildWarMatch.Side side) => SceneManager.Instance.PushScene(new GuildWarPlayerListModel(Match, side, isShowingCurrentMatch: false));

    private IEnumerator Continue()
    {
        yield return ThriftServer.Instance.Send(new GuildWarMatchViewedResultsRequest(Match.GuildWarMatchId)).Blocking();
        if (Model.IsSeen)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        Model.RemoveFromStack = true;
        SceneManager.Instance.PushScene(GuildWarUtils.ModelForUnviewedResult(Model.ActivityId) ?? new GuildWarOverviewModel(Model.ActivityId));
    }
}
