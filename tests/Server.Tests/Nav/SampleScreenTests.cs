using System.Text.RegularExpressions;
using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Server;
using Vantorial.Engine;
using Player = QV.Server.Player;

namespace QV.Tests;

/// <summary>Opens every screen, modal and popup with its sample, for a player who has nearly everything.</summary>
public sealed partial class SampleScreenTests : ScreenTest
{
    /// <summary>In units of a page that is 320 wide. Smaller letters can't be read on a small screen.</summary>
    private const float SmallestReadable = 5.9f;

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
        foreach (var scene in Enum.GetNames<Scene>().Intersect(World.Service<SceneFiles>().Names("scenes")).Except(Others))
        {
            // The bars around the screen show its title.
            var labels = OpenSample(scene).GetAllBelow<Label>().Concat(ChromeManager.Instance.Chrome!.Object.GetAllBelow<Label>());
            problems.AddRange(labels.Where(static label => IsUnreadable(label) || LooseMark().IsMatch(label.Text))
                .Select(label => $"{scene}: {label.Text} ({label.Object.Path})"));
        }
        Assert.True(problems.Count == 0, string.Join("\n", problems));
        Assert.Empty(Game.Errors());
    }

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
