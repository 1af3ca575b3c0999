using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Uses the gallery's chrome page: a player and empty screens.</summary>
public abstract class ChromeTest : TestWorld
{
    protected static SceneManager Screens => SceneManager.Instance;
    protected static ChromeController Chrome => ChromeManager.Instance.Chrome;
    protected static TabBar Tabs => Chrome.TabBar;

    protected static string History => string.Join(' ', Screens.NavigationStack.Select(record => record.Model.Scene));

    protected ChromePage Page { get; }

    protected ChromeTest()
    {
        World.Service<Features>().Replace("GuildLanding", static _ => new SampleTabModel(Scene.GuildLanding, TabBar.TabBarButton.Guild));
        World.Service<Features>().Replace("MessageCenter", static _ => new SampleTabModel(Scene.MessageCenter, TabBar.TabBarButton.Inbox));
        Page = World.Load("Chrome").Root.NeedBelow<ChromePage>();
        Settle();
        // The first screen of the Team tab shows them. The page's hero has no card.
        ProfileManager.Instance.ApplyUpdate(new() { TeamGroups = [new("1", [new(0, "1", [], [])], [])], Heroes = [], Relics = [] });
    }

    protected void Press(TabBar.TabBarButton tab)
    {
        var button = Tabs.SelectedButton == tab ? Tabs.Tabs[tab].PressedButton : Tabs.Tabs[tab].NormalButton;
        World.Tap(button.Object);
        Settle();
    }

    protected void Settle() => Driver.Settle();

    /// <summary>Returns the distance of a bar from the upper edge, or null if it is hidden.</summary>
    protected static float? TopOf(Component bar) => bar.Object.Active ? bar.Rect.GetInsetFromParentEdge(Edge.Top) : null;
}
