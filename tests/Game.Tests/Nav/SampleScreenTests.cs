using System.Collections;
using System.Text.RegularExpressions;
using QV.Config;
using QV.Content;
using QV.Profile;
using Vantorial.Engine;
using Player = QV.Server.Player;

namespace QV.Tests;

/// <summary>Opens every screen, modal and popup with its sample, for a player who has nearly everything.</summary>
public sealed partial class SampleScreenTests : ScreenTest
{
    /// <summary>In units of a page that is 320 wide. Smaller letters can't be read on a small screen.</summary>
    private const float SmallestReadable = 5.9f;

    private const int PressedButtons = 2;

    /// <summary>These are no screens, or show something else each time.</summary>
    private static readonly string[] Others = ["BattleTraversal", "ChromeController", "LoadingScreen", "SafeMode", "TemplateAssetModal"];

    [Theory]
    [InlineData("English")]
    [InlineData("German")]
    [InlineData("French")]
    public void No_text_is_cut_off_or_begins_a_line_with_a_mark_in_any_language(string language)
    {
        World.Service<StoredSettings>().Set("userLanguageSetting", language);
        Game.SignIn();
        StartupManager.Instance.LegalizedSetup();
        Game.Change(Enrich);
        // A random page may need a download. OpenSample closes all popups, so the question about it would never be answered, and the page never open.
        (BundleManager.Instance.InitialDialogShown, BundleManager.Instance.AutomaticDownload) = (true, true);
        Open(new MainMenuSceneModel());

        var problems = new List<string>();
        foreach (var scene in Scenes())
        {
            // The bars around the screen show its title.
            var labels = OpenSample(scene).GetAllBelow<Label>().Concat(ChromeManager.Instance.Chrome.Object.GetAllBelow<Label>());
            problems.AddRange(labels.Where(static label => IsUnreadable(label) || LooseMark().IsMatch(label.Text))
                .Select(label => $"{scene}: {label.Text} ({label.Object.Path})"));
        }
        Assert.True(problems.Count == 0, string.Join("\n", problems));
        Assert.Empty(Game.Errors());
    }

    /// <summary>Presses the first buttons of each screen while the assets of the new release are not loaded yet.</summary>
    [Fact]
    public void No_screen_fails_when_a_new_release_has_moved_all_assets()
    {
        Game.Change(Enrich);
        (BundleManager.Instance.InitialDialogShown, BundleManager.Instance.AutomaticDownload) = (true, true);
        Open(new MainMenuSceneModel());
        var failures = new List<string>();
        foreach (var scene in Scenes().Where(IsHarmless))
        {
            World.Failed = (error, _) => failures.Add($"{scene}: {error}");
            var screen = OpenSample(scene);
            foreach (var asset in Data.Assets.Values.Where(static asset => asset.BundleId == ""))
                asset.AssetPath = asset.AssetPath.Insert(asset.AssetPath.IndexOf('/') + 1, "./");
            // By default, bundles are next to the configuration, which has no address here.
            Data.BundlePaths = new() { AndroidPath = BundleManager.GetBasePath() };
            ConfigManager.Instance.Use(Data);
            Driver.Pass(0.5);
            foreach (var button in screen.GetAllBelow<DarkenButton>().Take(PressedButtons).TakeWhile(static button => button.IsAlive()))
            {
                World.Tap(button.Object);
                Settle();
                // A purchase would wait for its answer.
                if (PopupManager.Instance.PopupIsActive) GoBack();
            }
            GoBack();
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
    }

    /// <param name="pressed">The component that is pressed while it still shows what the new release lacks.</param>
    [Theory]
    [InlineData(nameof(Scene.GuildGifts), nameof(Data.Gifts), nameof(GiftCard))]
    [InlineData(nameof(Scene.HeroEvolution), nameof(Data.Catalysts), nameof(CraftingRecipeItemPopup))]
    [InlineData(nameof(Scene.HeroEvolution), nameof(Data.Heroes))]
    [InlineData(nameof(Scene.PlayerProfile), nameof(Data.Heroes), nameof(TeamSlot))]
    [InlineData(nameof(Scene.RelicDetails), nameof(Data.Stores))]
    [InlineData(nameof(Scene.TeamManagement), nameof(Data.Heroes), nameof(TeamSlot))]
    public void A_screen_can_be_used_when_a_new_release_lacks_what_it_shows(string scene, string table, string pressed = "")
    {
        Game.Change(Enrich);
        Open(new MainMenuSceneModel());
        var screen = OpenSample(scene);
        ((IDictionary)Data[table]!).Clear();
        // The server sets them aside.
        if (table == nameof(Data.Heroes)) Me.Heroes!.Clear();
        ConfigManager.Instance.Use(Data);
        if (screen.GetAllBelow<Component>().Find(part => part.GetType().Name == pressed) is { } part) World.Tap(part.Object);
        // As when a modal closes.
        else SceneManager.Instance.RefreshCurrentScene();
        Settle();
        Assert.Empty(Game.Errors());
    }

    [Theory]
    [InlineData(nameof(Scene.RelicDetails))]
    [InlineData(nameof(Scene.SkinDetails))]
    public void A_single_relic_or_skin_is_enough_for_a_sample(string scene)
    {
        Game.Change(static player =>
        {
            player.Grant(new Reward("paper_boat", LootItemType.Relic, 0));
            // A hero without skins.
            player.Profile.LeaderHeroId = player.Profile.TeamGroups![0].Teams[0].HeroIds[0] = "r1_water_mage";
        });
        Open(new MainMenuSceneModel());
        Assert.Equal(scene, OpenSample(scene).Name);
    }

    /// <summary>Whether a test can press anything there. Otherwise it could lose the account, or send what the server refuses.</summary>
    private static bool IsHarmless(string scene) =>
        !scene.StartsWith("Debug", StringComparison.Ordinal) && scene is not (nameof(Scene.DeleteAccountModal) or nameof(Scene.InvestedContinue));

    private void GoBack()
    {
        World.Type(Key.Escape);
        Settle();
    }

    private IEnumerable<string> Scenes() => Enum.GetNames<Scene>().Intersect(World.Service<SceneFiles>().Names("scenes")).Except(Others);

    /// <summary>Matches a mark that belongs to the word before the line break.</summary>
    [GeneratedRegex(@"\n\s*[:;!?»]")]
    private static partial Regex LooseMark();

    private static bool IsUnreadable(Label label)
    {
        // Texts of players may end with an ellipsis, and rows of dots fill the space between two texts.
        if (label.Text.Length == 0 || label is { Rich: false, Overflow: TextOverflow.Ellipsis } or { Overflow: TextOverflow.Clip }) return false;
        return !label.FitsText || label.ShownFontSize < SmallestReadable;
    }

    /// <summary>Takes the sample from a controller that is never shown, and opens it as the game does.</summary>
    private SceneObject OpenSample(string scene)
    {
        PopupManager.Instance.KillAllPopups();
        ModalManager.Instance.KillAllModals();
        var before = SceneManager.Instance.SceneController!;
        var controller = World.Load(scene).Root.GetAllBelow<Component>(inactiveToo: true).OfType<IController>().First();
        SceneModel? sample = null;
        SceneManager.Instance.StartRoutine(controller.CreateDebugSceneModel(model => sample = model));
        Driver.Until(() => sample is not null, $"the sample of {scene}");
        LayerScenes.Remove(controller);
        SceneManager.Instance.RegisterSceneController(before);
        ModalManager.Instance.KillAllModals();
        PopupManager.Instance.KillAllPopups();

        if (controller is IModalController) ModalManager.Instance.PushModal(sample!);
        else if (controller is IPopupController) PopupManager.Instance.LoadPopup(sample!);
        else SceneManager.Instance.PushScene(sample!);
        Settle();
        Driver.Pass(1);
        var layers = new IController?[]
        {
            PopupManager.Instance.PopupController,
            ModalManager.Instance.ModalController,
            SceneManager.Instance.SceneController,
        };
        return layers.First(layer => layer is not null)!.SceneObject.Scene.Root;
    }

    private static void Enrich(Player player)
    {
        var config = player.Game.Config;
        player.Grant(new Reward(config.Settings.XpCurrencyId, LootItemType.Currency, config.PlayerLevelCurve[50].Xp));
        while (player.RankUp()) { }
        player.Profile.TutorialStates = [];
        foreach (var (id, hero) in config.Heroes)
            if (!hero.HideInUi) player.Grant(new Reward(id, LootItemType.Hero, 1));
        foreach (var id in config.Relics.Keys) player.Grant(new Reward(id, LootItemType.Relic, 1));
        foreach (var id in config.ExperiencePotions.Keys) player.Grant(new Reward(id, LootItemType.Currency, 40));
        foreach (var id in config.Catalysts.Keys) player.Grant(new Reward(id, LootItemType.Catalyst, 40));
        player.Grant(new Reward(Currencies.Gems, LootItemType.Currency, 1_234_567));
    }
}
