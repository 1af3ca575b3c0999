using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Preloads the assets of a battle, and manages those of enemies from wave to wave.</summary>
public sealed partial class BattleSceneController
{
    private readonly List<BundleRequest> _bundleRefs = [];
    private readonly List<AssetRequestBase> _assetRefs = [];

    /// <summary>The number of held requests that belong to earlier waves.</summary>
    private int _assetFence;

    public override IEnumerator SetupAssetDependencies()
    {
        var data = ConfigManager.Data;
        if (Environment is { } environment) AssetLoader.AddSync<ObjectTemplate>(environment.BundleId, environment.AssetPath, AssetType.Environment);
        AddMusic(Mission.MusicAssetId, AssetType.Music);
        foreach (var asset in data.FlyoffAssets) AssetLoader.AddSync<AnimationClip>(asset);
        if (GameMode is not (MissionParentType.RaidBoss or MissionParentType.GuildWar or MissionParentType.Practice))
            foreach (var id in (string[])["CurrencyIconGold", "CurrencyIconSoul", "CurrencyIconLoot"]) AddAsset<Picture>(data.Assets.GetValueOrDefault(id));

        while (Model is { StartResponse: not null, ResponseReady: false }) yield return null;
        // The layout step reports the error.
        if (StartError is not null || Model.MissionProvider is not { } provider) yield break;

        if (Model.RaidBoss?.ConfigRaidBoss is { } boss)
        {
            AddAsset<ObjectTemplate>(data.Assets.GetValueOrDefault(boss.BattleAssetId));
            TemplateUtilities.PrefetchAssets(AssetLoader, boss.BattleTemplatePrefetch);
        }
        FindViews();
        Battle.CreateBattle(Model);
        Model.DebugOptions?.ApplyTo(Battle.Battle);
        Analytics.Instance.BattleMissionStart(Model, Battle.Battle);
        if (GameMode == MissionParentType.GuildWar) Analytics.Instance.GuildWarBattleStart(Model);
        ConfigureClocks(provider.MoveClock);
        AddBattleAssets(Battle.Battle);
        Battle.Battle.POWNewGame();
    }

    /// <summary>Returns an asset that was loaded with the screen.</summary>
    public T? GetFromPreloadCache<T>(string assetPath) where T : class => AssetLoader.GetSync<T>(assetPath);

    public AssetRequestBase HoldAssetRef(AssetRequestBase request)
    {
        _assetRefs.Add(request);
        return request;
    }

    public void SetAssetFence() => _assetFence = _assetRefs.Count;

    public void ReleaseEarlierWaves() => DropAndReleaseAssets(_assetFence);

    private void DropAndReleaseAssets(int count)
    {
        count = Math.Min(count, _assetRefs.Count);
        for (var i = 0; i < count; i++) _assetRefs[i].Release(cachePromote: true);
        _assetRefs.RemoveRange(0, count);
        _assetFence = 0;
    }

    private void FlushAssetRefs() => DropAndReleaseAssets(_assetRefs.Count);

    private void FlushBundleRefs()
    {
        foreach (var bundle in _bundleRefs) bundle.Release();
        _bundleRefs.Clear();
    }

    private IEnumerator WaitAndFlushBundleRefs()
    {
        foreach (var bundle in _bundleRefs) yield return bundle;
        FlushBundleRefs();
    }

    private void ReleaseAssets()
    {
        FlushBundleRefs();
        FlushAssetRefs();
    }

    private void ConfigureClocks(float moveClock)
    {
        const string Format = "{m:D2}:{s:D2}";
        HsmMoveClock.Object.Active = false;
        if (moveClock > 0)
        {
            if (Model.RaidBoss?.ConfigRaidBoss is { IsHighScoreMode: true })
            {
                MoveClock.SetupFormat(Format);
                MoveClock.DisableTime = true;
                HsmMoveClock.Object.Active = true;
                HsmMoveClock.SetupFormat(Format);
                HsmMoveClock.TimerSource = Battle.MoveClock;
            }
            MoveClock.TimerSource = Battle.MoveClock;
        }
        else if (!Battle.TurnLimitExists()) MoveClock.Object.Active = false;
        TurnCountContainer.Active = Battle.TurnLimitExists();
    }

    private void AddBattleAssets(Battle battle)
    {
        var data = ConfigManager.Data;
        Model.GemTypes = [];
        TraverseAndPreloadGemFamily(AssetLoader, battle.Board.DefaultGemFamily);
        foreach (var callout in data.Board.Callouts.Values) AddAsset<ObjectTemplate>(callout);

        foreach (var hero in battle.TeamHeroes) AddHeroAssets(hero);
        AddSkills(battle.MissionProxyHero.Skills);
        foreach (var skill in battle.MissionProxyHero.Skills)
            AddAsset<Picture>(skill.Relic is { } relic ? data.Assets.GetValueOrDefault(relic.ConfigRelic.IconAssetId) : null);
        foreach (var gambit in battle.TeamGambits) AddSkills(gambit.Skills);

        foreach (var wave in battle.Waves) AddWaveAssets(wave);
        AddSkills(battle.MissionProxyEnemy.Skills);
        foreach (var enemy in battle.SkillEnemies.Values)
        {
            HoldBundles(enemy);
            // These skills have no owner, and are only used to find the assets of summoned enemies.
            AddSkills(enemy.SkillIds.Select(id => new BattleEnemySkill(battle, data.EnemySkills[id], null!, AbstractSkill.OwnPower,
                AbstractSkill.EndlessLife)));
        }
        foreach (var asset in battle.SkillHeroAssets.Values) AssetLoader.AddSync<FigureData>(asset.BundleId, asset.GetAnimAssetPath(), AssetType.HeroAnimated);
        if (battle.Waves.Exists(static wave => wave.WaveType == MissionWaveType.Boss)) AddMusic(Mission.BossMusicAssetId, AssetType.Unique);
    }

    private void AddHeroAssets(BattleTeamHero hero)
    {
        AddPortrait(hero.ProfileHero!);
        var config = hero.ConfigHero!;
        foreach (var skill in config.AdditionalSkills.Concat(config.CounterSkills).Append(config.LeaderSkill).Append(config.ActiveSkill))
            foreach (var icon in skill.Links.IconAssets) AddAsset<Picture>(icon);
        AddSkills(hero.Skills);
    }

    private void AddWaveAssets(BattleWave wave)
    {
        foreach (var enemy in wave.Enemies)
        {
            HoldBundles(enemy.Enemy);
            AddSkills(enemy.Skills);
        }
        if (wave is { WaveType: MissionWaveType.Puzzle, HtmlAsset: { } puzzle })
        {
            HoldBundle(puzzle.BundleId);
            AddAsset<HTMLArchive>(puzzle);
        }
        foreach (var callout in (Asset?[])[wave.IntroAsset, wave.OutroAsset])
        {
            HoldBundle(callout?.BundleId);
            AddAsset<ObjectTemplate>(callout);
        }
    }

    private void AddPortrait(Profile.Hero hero)
    {
        var asset = hero.HeroAsset;
        AssetLoader.AddSync<Picture>(asset.BundleId, asset.GetPortraitAssetPath(), AssetType.HeroPortrait);
    }

    private void AddSkills(IEnumerable<AbstractSkill> skills)
    {
        foreach (var skill in skills)
        {
            skill.LoadIconPrefabs(AssetLoader);
            skill.LoadSkillAsset(AssetLoader);
            LoadSkillGemFamilies(AssetLoader, skill);
        }
    }

    /// <summary>Loads the gems that a skill can add to the board.</summary>
    private void LoadSkillGemFamilies(AssetLoader loader, AbstractSkill rootskill) => rootskill.TraverseSkillGraph((_, effect) =>
    {
        if (!string.IsNullOrEmpty(effect.Family)) TraverseAndPreloadGemFamily(loader, ConfigManager.Data.GemFamilies[effect.Family]);
    });

    /// <summary>Loads all gems of a family and its descendants, with their packs and effects.</summary>
    private void TraverseAndPreloadGemFamily(AssetLoader loader, GemFamily family)
    {
        foreach (var gemType in family)
        {
            Model.GemTypes.Add(gemType);
            AddAsset<ObjectTemplate>(gemType.GemPackAsset);
            AddAsset<ObjectTemplate>(gemType.UpgradeVfxAsset);
            AddAsset<ObjectTemplate>(gemType.CollapseVfxAsset);
            AddAsset<ObjectTemplate>(gemType.AttackVFX?.Asset);
        }
    }

    private EnvironmentAsset? Environment => BattlePlace.Find(Mission.EnvironmentAssetId, Mission.ParentId);

    private void AddMusic(string? id, AssetType type)
    {
        if (AudioManager.FindTrack(id) is { } music) AssetLoader.AddSync<SoundClip>(music.BundleId, music.AssetPath, type);
    }

    private void HoldBundles(Enemy enemy)
    {
        HoldBundle(enemy.HeroAsset?.BundleId);
        HoldBundle(enemy.EnemyFxAsset?.BundleId);
        HoldBundle(enemy.DeathFxAsset?.BundleId);
    }

    /// <param name="bundleId">Empty for assets that ship with the game.</param>
    private void HoldBundle(string? bundleId)
    {
        if (!string.IsNullOrEmpty(bundleId)) _bundleRefs.Add(BundleManager.Instance.GetBundle(bundleId));
    }

    private void AddAsset<T>(Asset? asset, AssetType? type = null) where T : class
    {
        if (asset is not null) AssetLoader.AddSync<T>(asset.BundleId, asset.GetAssetPath(), type ?? asset.AssetType);
    }
}
