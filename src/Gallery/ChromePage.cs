using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the chrome around empty screens, with a player that needs no server.</summary>
public sealed class ChromePage : Component
{
    private const int MaxStamina = 60;

    private static readonly DateTimeUTC Now = DateTimeUTC.FromDateTime(DateTime.UtcNow);

    private Vantorial.Engine.Scene[] _others = [];

    /// <param name="layout">The parts to toggle, separated by commas.</param>
    public void Toggle(string layout)
    {
        var chrome = ChromeManager.Instance.Chrome;
        if (!chrome.NavigationBarVisible) NameThePlace(chrome);
        var shown = (chrome.HudBarVisible ? ChromeLayout.GamerHudBar : 0) | (chrome.NavigationBarVisible ? ChromeLayout.NavigationBar : 0)
            | (chrome.TabBarActiveInHierarchy ? ChromeLayout.TabButtonsBar : 0);
        chrome.StartRoutine(chrome.TransitionWithLayout(shown ^ Enum.Parse<ChromeLayout>(layout)));
    }

    private static void NameThePlace(ChromeController chrome)
    {
        var bar = chrome.NavigationBarForLayout(NavigationBarLayout.TitleAndCurrencies, nameof(ChromePage));
        bar.SetupNavigationItems(null, "The wishing well");
        bar.CurrenciesLayout.LoadCurrencies(["gold", "gem"]);
        chrome.SetNavigationBarVisible(nameof(ChromePage));
    }

    public void Earn() => ProfileManager.Instance.ApplyUpdate(new() { Currencies = Balances(gold: 1_048_210, gems: 1365, stamina: 12, experience: 2790) });

    protected override void OnCreated() => _others = [.. World.Scenes, Object.Scene];

    protected override void OnFirstFrame()
    {
        ConfigManager.Instance.Use(Configuration());
        ProfileManager.Instance.ApplyUpdate(new()
        {
            BasicInfo = new("page", "Juniper", Now, 1, 1, "", "", false),
            Stats = new(level: 27, 0, 0, 0, 0, 0, 0, vipLevel: 3),
            VipInfo = new(active: true, false, false),
            Heroes = new() { ["r2_fire_warden"] = new("r2_fire_warden", "r2_fire_warden", 0, 1, Now, 0) },
            LeaderHeroId = "r2_fire_warden",
            InboxMessages = [new(), new(), new()],
            TutorialStates = ["main_1_battle1"],
            Currencies = Balances(gold: 48_210, gems: 365, stamina: 38, experience: 2730),
        });
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        StartRoutine(LeaveBackKey());
    }

    /// <summary>Removes all chrome when the page closes.</summary>
    protected override void OnDestroyed()
    {
        Component[] managers = [SceneManager.Instance, ModalManager.Instance, PopupManager.Instance, TutorialManager.Instance, ChromeManager.Instance];
        foreach (var manager in managers) manager.Destroy();
        foreach (var scene in World.Scenes.Except(_others).ToArray()) scene.Unload();
        BlockableEventSystem.Instance.ClearAllInputBlockersForType(InputBlockerType.Scene);
    }

    /// <summary>The back key returns to the gallery, since in the main menu it would quit the game.</summary>
    private static IEnumerator LeaveBackKey()
    {
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        ChromeManager.Instance.Enabled = false;
    }

    private static OrderedMap<string, Profile.Currency> Balances(long gold, long gems, long stamina, long experience) => new()
    {
        ["gold"] = new("gold", 0, gold, int.MaxValue),
        ["gem"] = new("gem", 0, gems, int.MaxValue),
        ["stamina"] = new("stamina", 300_000, stamina, MaxStamina) { LastRecharge = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC()) },
        ["xp"] = new("xp", 0, experience, int.MaxValue),
    };

    private static Data Configuration()
    {
        var data = new Data { SetupFailed = static (_, _) => { } };
        foreach (var field in data.Shape.Fields.Where(field => field.Required))
            data[field.Member] = Activator.CreateInstance(typeof(Data).GetProperty(field.Member)!.PropertyType);
        data.Settings.GoldCurrencyId = "gold";
        data.Settings.HardCurrencyId = "gem";
        data.Settings.StaminaCurrencyId = "stamina";
        data.Settings.XpCurrencyId = "xp";
        (data.Settings.StaminaRechargeValueSeconds, data.Settings.StaminaRechargeTimerSeconds) = (5, 4);
        data.Settings.ToastDuration = data.Settings.InAppToastDuration = 3;
        foreach (var id in new[] { "gold", "gem", "stamina", "xp" })
        {
            data.Assets[id] = new() { AssetId = id, AssetPath = $"pictures/icons/{id}" };
            data.Currencies[id] = new() { CurrencyId = id, SmallAssetId = id, LargeAssetId = id };
        }
        data.Currencies["stamina"].MaxValue = MaxStamina;
        data.PlayerLevelCurve = [.. Enumerable.Range(0, 40).Select(level => new PlayerLevelCurve { Level = level, Xp = 100 * level, Display = $"{level}" })];
        data.VipLevelCurve = [.. Enumerable.Range(1, 4).Select(static level => new VipLevelCurve { Level = level })];
        // The tables that a hero needs for its portrait.
        (data.HeroLevelCurves[""], data.AwakeningCurves[""], data.HeroPvpTypes[""]) = ([], [], new());
        data.Heroes["r2_fire_warden"] = new() { HeroId = "r2_fire_warden", HeroLevelCurveId = "", AwakeningCurveId = "", HeroPvpTypeId = "" };
        data.HeroAssets["r2_fire_warden"] = new()
        {
            HeroId = "r2_fire_warden",
            AffinityId = AffinityID.Fire,
            PortraitAssetPath = "figures/heroes/r2_fire_warden/portrait"
        };
        data.Assets["lesson"] = new() { AssetId = "lesson", AssetPath = "templates/samples/lesson" };
        data.TutorialStates["main_1_battle1"] = new("main_1_battle1", TutorialPriority.Main, starting: true, "lesson");
        data.Assets["ribbon"] = new() { AssetId = "ribbon", AssetPath = "templates/samples/homeRibbon" };
        data.Templates["ribbon"] = [new("word", "FAIR")];
        data.TemplatePrefabs["ribbon"] = new("ribbon", ["ribbon"]);
        data.Settings.MainMenuTabPrefabId = "ribbon";
        data.Setup();
        return data;
    }
}
