using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Says what will be here one day.</summary>
public sealed class PlaceholderSceneController : SceneController<SceneModel>
{
    private static readonly LocalizedString PLACEHOLDER_SOON = LocalizedString.Create("PLACEHOLDER_SOON", "Opening soon");

    [Set] public required Label Title { get; init; }

    public override IEnumerator SetupLayout()
    {
        // Where there is a bar, it has the name.
        var hasBar = Model!.ChromeLayout.HasFlag(ChromeLayout.NavigationBar);
        Title.Text = hasBar ? $"{PLACEHOLDER_SOON}" : PlaceholderText.NameOf(Model.Scene);
        if (hasBar) yield return SetupNavigationBar(ChromeManager.Instance, Model.NavigationBarContext);
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome!.TabBar.SetupTabTutorials();
        return base.SetupTutorial();
    }

    private IEnumerator SetupNavigationBar(ChromeManager chrome, string context)
    {
        switch (Model!.Scene)
        {
            case Scene.TeamManagement: return chrome.SetToTeamSegmentedBar(context, TeamSegmentedBar.Team);
            case Scene.SkinList: return chrome.SetToTeamSegmentedBar(context, TeamSegmentedBar.Skins);
            case Scene.GearList: return chrome.SetToTeamSegmentedBar(context, TeamSegmentedBar.Gear);
            case Scene.HeroBook: return chrome.SetToTeamSegmentedBar(context, TeamSegmentedBar.HeroBook);
            case Scene.InventoryList: return chrome.SetToTeamSegmentedBar(context, TeamSegmentedBar.Inventory);
            case Scene.MessageCenter: chrome.SetToInboxSegmentedBar(context, InboxSegmentedBar.Messages); break;
            case Scene.FriendManagement: chrome.SetToInboxSegmentedBar(context, InboxSegmentedBar.Friends); break;
            default:
                Action<object?>? back = SceneManager.Instance.NavigationStackCount > 1 ? _ => BackButtonCallback() : null;
                NavigationBar.SetupNavigationItems(back, PlaceholderText.NameOf(Model.Scene));
                break;
        }
        return RoutineUtil.Nothing();
    }
}

public sealed class PlaceholderModalController : ModalController<SceneModel>
{
    [Set] public required Label Title { get; init; }

    /// <summary>Or the same level would be due again.</summary>
    public override IEnumerator SetupAssetDependencies()
    {
        if (Model is VipInfoModalModel { LevelUpResponse: { } response }) yield return response;
    }

    public override IEnumerator SetupLayout()
    {
        Title.Text = PlaceholderText.NameOf(Model!.Scene);
        yield break;
    }
}

/// <summary>What the places are called to which players find their way. The others are called as in the code.</summary>
internal static class PlaceholderText
{
    private static readonly LocalizedString
        Circle = LocalizedString.Create("PLACEHOLDER_CIRCLE", "The theatre's circle"),
        Guild = LocalizedString.Create("PLACEHOLDER_GUILD", "Guild"),
        Map = LocalizedString.Create("PLACEHOLDER_MAP", "Map"),
        Profile = LocalizedString.Create("PLACEHOLDER_PROFILE", "Profile"),
        Raids = LocalizedString.Create("PLACEHOLDER_RAIDS", "Raids"),
        Shop = LocalizedString.Create("PLACEHOLDER_SHOP", "Shop");

    public static string NameOf(Scene scene) => scene switch
    {
        Scene.ActivityMap or Scene.CampaignMap or Scene.RegionMap => $"{Map}",
        Scene.GuildLanding or Scene.GuildChat => $"{Guild}",
        Scene.HeroDetails => $"{LocalizedCardStrings.HERO_DETAILS_NAV}",
        Scene.PlayerProfile => $"{Profile}",
        Scene.RaidBossList => $"{Raids}",
        Scene.StoreGems or Scene.StoreStamina or Scene.StoreCurrencies or Scene.GachaDetails => $"{Shop}",
        Scene.VipDetails or Scene.VipInfoModal => $"{Circle}",
        _ => InWords(scene),
    };

    /// <summary>"HeroDetails" in two.</summary>
    private static string InWords(Scene scene) => string.Concat($"{scene}".Select((letter, i) => i > 0 && char.IsUpper(letter) ? $" {letter}" : $"{letter}"));
}
