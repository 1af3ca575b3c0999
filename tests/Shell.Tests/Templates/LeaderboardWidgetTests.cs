using Vantorial.Engine;

namespace QV.Tests.Templates;

public sealed class LeaderboardWidgetTests : TemplateTest
{
    [Fact]
    public void A_widget_that_was_set_up_while_hidden_alternates_when_it_is_shown()
    {
        Data.Leaderboards["best"] = new() { LeaderboardId = "best" };
        Data.Leaderboards["all"] = new() { LeaderboardId = "all", TopLeaderboardId = "best" };
        Data.Leaderboards["all"].Setup(Data);
        ProfileManager.Instance.ApplyUpdate(new()
        {
            Leaderboards = new() { ["best"] = new() { LeaderboardId = "best", LeaderboardLeagueId = "", TotalPlayers = 10, YourPlacement = 3 } },
        });
        var widget = Part(new LeaderboardWidget { LeaderboardId = "all" }).Object;
        widget.Add<InteractiveItem>();
        var (all, best) = (Place("all", 0, 0, 20, 20, widget).Add<Group>(), Place("best", 0, 0, 20, 20, widget).Add<Group>());
        widget.Add(new TopLeaderboardWidgetFade { NormalLeaderboardGroup = all, TopLeaderboardGroup = best, HoldSeconds = 0.5f, FadeSeconds = 0.25f });
        View.Object.Active = false;
        Setup();
        View.Object.Active = true;
        Frames();
        Assert.Equal((1f, 0f), (all.Opacity, best.Opacity));
        Frames(52);
        Assert.Equal((0f, 1f), (all.Opacity, best.Opacity));
    }
}
