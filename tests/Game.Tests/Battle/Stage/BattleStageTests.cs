using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests of waves on the battle stage, with the game's own enemies and templates.</summary>
public sealed class BattleStageTests : TestWorld
{
    private readonly BattleView _stage;
    private readonly BattleHUDView _hud;
    private Battle _battle = null!;

    public BattleStageTests()
    {
        var scene = World.Load("BattleStage");
        scene.Root.NeedBelow<BattleStagePage>().Plays = false;
        Frames(2);
        (_stage, _hud) = (scene.Root.NeedBelow<BattleView>(), scene.Root.NeedBelow<BattleHUDView>());
    }

    private BattleWave Wave => _battle.CurrentWave!;

    /// <summary>Runs a routine to its end, which must come within a minute of game time.</summary>
    private void Run(IEnumerator? steps)
    {
        if (steps is null || _stage.StartRoutineFast(steps) is not { } routine) return;
        for (var frame = 0; !routine.Ended; frame++)
        {
            Assert.True(frame < 64 * 60, "it does not end");
            FrameWithAssets();
        }
        Assert.Null(routine.Error);
    }

    /// <summary>Waits for assets that load in the background, so that time doesn't run ahead of them on a slow machine.</summary>
    private void FrameWithAssets()
    {
        while (World.Service<Workers>().AreBusy) Thread.Sleep(1);
        Frames();
    }

    private void Begin(params string[] waves)
    {
        _battle = BattleStagePage.MakeBattle(ConfigManager.Data, waves);
        foreach (var wave in _battle.Waves) Load(wave.Enemies);
        Run(_stage.StartBattle(_battle));
        Run(_hud.StartBattle(_battle));
        Run(_stage.PlaceCamera());
        AnnounceWave();
    }

    /// <summary>Preloads the enemies' assets, so that no test depends on the machine's speed.</summary>
    private void Load(List<BattleEnemy> enemies)
    {
        foreach (var enemy in enemies)
            foreach (var request in BattleEnemyView.RequestAssets(enemy.Enemy).ToList()) Until(() => request.Done);
    }

    private void AnnounceWave()
    {
        _battle.CurrentWaveIdx++;
        Run(_stage.NextWave(Wave));
        Run(_hud.NextWave(Wave));
    }

    private BattleEnemyView View(int enemy) => _stage.GetBattleEnemyViews()[Wave.Enemies[enemy]];

    private void Kill(int enemy)
    {
        Wave.Enemies[enemy].CurrentHealthPoints = 0;
        Run(_stage.EnemyDeath(Wave.Enemies[enemy]));
    }

    private void AssertCalm() => Assert.DoesNotContain(Lines, line => line.StartsWith("Error") || line.StartsWith("Warning"));

    [Fact]
    public void Parts_for_an_affinity_follow_the_enemy_and_the_attack()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var part = new SceneObject("part", View(0).Object);
        var (fire, water, any) = (new SceneObject("fire", part), new SceneObject("water", part), new SceneObject("any", part));
        part.Add(new AffinitySwitch
        {
            Map = [new() { Affinity = AffinityID.Fire, Object = fire }, new() { Affinity = AffinityID.Water, Object = water },
                new() { Affinity = AffinityID.Any, Object = any }],
        });
        Frames(2);
        Assert.Equal((false, true, true), (fire.Active, water.Active, any.Active));

        var glow = new Material(World.Service<Assets>().Get<Effect>("effects/picture"));
        var image = part.Add(new Image());
        part.Add(new AffinityRendererMaterial { Instantiate = false, Materials = [new() { Affinity = AffinityID.Water, Material = glow }] });
        part.SendDown("SetAffinityMaterial", AffinityID.Fire);
        Assert.Null(image.Material);
        part.SendDown("SetAffinityMaterial", AffinityID.Water);
        Assert.Same(glow, image.Material);
    }

    [Fact]
    public void The_cards_of_a_wave_turn_into_figures_together()
    {
        Begin("teapot_frog+umbrella_bat+sock_wolf");
        var spawn = _stage.StartRoutine(_stage.SpawnEnemies(Wave));
        var (entered, turned) = (new List<int>(), new List<int>());
        for (var frame = 0; !spawn.Ended && frame < 2000; frame++)
        {
            FrameWithAssets();
            for (var i = 0; i < 3 && _stage.GetBattleEnemyViews().Count == 3; i++)
            {
                var state = View(i).AnimatorView?.Animator.Live()?.State()?.Name;
                if (state == "enter" && !entered.Contains(i)) entered.Add(i);
                if (state == "card2Hero" && !turned.Contains(i)) turned.Add(i);
            }
            Assert.True(turned.Count is 0 or 3);
        }
        // The enemy in the back row comes first.
        Assert.Equal([1, 0, 2], entered);
        Assert.True(spawn.Succeeded);
        Frames(40);
        Assert.All(Wave.Enemies, enemy => Assert.Equal(1, _stage.GetBattleEnemyViews()[enemy].EnemyHudView!.OpacityGroup.Opacity));
        AssertCalm();
    }

    [Fact]
    public void An_enemy_that_dies_while_entering_does_not_block_the_battle()
    {
        Begin("teapot_frog+umbrella_bat+sock_wolf");
        var spawn = _stage.StartRoutine(_stage.SpawnEnemies(Wave));
        for (var frame = 0; _stage.GetBattleEnemyViews().Count < 3 && frame < 2000; frame++)
            FrameWithAssets();
        Kill(2);
        Run(_stage.GamerAttackEnd());
        Run(Wait());
        Assert.Equal(2, _stage.GetBattleEnemyViews().Count);
        Assert.Equal("idle", View(0).AnimatorView!.Animator!.State()!.Name);
        AssertCalm();

        IEnumerator Wait() { yield return spawn; }
    }

    [Fact]
    public void Damage_numbers_of_an_enemy_are_queued_and_flushed_when_it_dies()
    {
        // A release may write colours without "#".
        foreach (var affinity in ConfigManager.Data.Affinities.Values) affinity.BaseColorHex = affinity.BaseColorHex.TrimStart('#');
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        for (var i = 0; i < 4; i++) View(0).TakeDamage(null);
        Assert.Equal(1, Shown());
        Frames(16);
        Assert.Equal(2, Shown());
        Kill(0);
        Assert.Equal(4, Shown());
        Frames(70);
        Assert.Equal(0, Shown());
        AssertCalm();

        int Shown() => _hud.Numbers.GetAllBelow<LiveFX>().Count;
    }

    [Fact]
    public void The_announcement_of_a_skill_does_not_hide_damage_numbers()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var skill = Wave.Enemies[0].Skills.OfType<BattleEnemySkill>().First();
        skill.ActivatedThisTurn = true;
        View(0).TakeDamage(null);
        _stage.FXEnemySkillAnnounce(skill, skill.SkillDesc.SkillEffects![0]);
        var announcement = Assert.Single(_hud.Numbers.GetAllBelow<EnemySkillAnnounce>());
        Assert.True(announcement.Object.SiblingIndex < Assert.Single(_hud.Numbers.GetAllBelow<LiveFX>()).Object.SiblingIndex);
    }

    [Fact]
    public void The_rules_of_a_mission_are_not_announced()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var skill = Wave.Enemies[0].Skills.OfType<BattleEnemySkill>().First().Skill;
        var rule = new BattleEnemySkill(_battle, skill, _battle.MissionProxyEnemy, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
        rule.ActivatedThisTurn = true;
        _stage.FXEnemySkillAnnounce(rule, rule.SkillDesc.SkillEffects![0]);
        Assert.Empty(_hud.Numbers.GetAllBelow<EnemySkillAnnounce>());
    }

    [Fact]
    public void Loot_flies_to_its_display_and_is_counted_there()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        Wave.Enemies[1].WaveEnemy!.Rewards = [new() { Type = LootItemType.Currency, Id = ConfigManager.Data.Settings.GoldCurrencyId, Amount = 1200 }];
        Kill(0);
        Kill(1);
        Run(_stage.GamerAttackEnd());
        Assert.Empty(_stage.GetBattleEnemyViews());
        // Only the first enemy dropped more than gold.
        var chest = Assert.Single(_stage.StageWorld.GetAllBelow<TreasureDrop>());
        var place = chest.Transform.Position;
        Run(_stage.CollectAllEnemyDrops(Wave));
        Run(_hud.CollectAllEnemyDrops(Wave));
        Frames(32);
        Assert.True(chest.Transform.Position.Y > place.Y + 50);
        Frames(100);
        Assert.False(chest.IsAlive());
        Assert.Equal("1,200", _hud.LootText.Text);
        AssertCalm();
    }

    [Fact]
    public void A_victory_waits_for_the_last_chest()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        Kill(0);
        Run(_stage.GamerAttackEnd());
        var start = World.Clock.Time;
        Run(_stage.CollectAllEnemyDrops(Wave));
        Run(_stage.GamerWin());
        Assert.Equal(1, World.Clock.Time - start, 0.1);
        Run(_stage.GamerWin());
        Assert.Equal(1, World.Clock.Time - start, 0.1);
    }

    [Fact]
    public void The_camera_only_comes_closer_after_a_defeat()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        _stage.Zoom = 0.5f;
        var defeat = _stage.StartRoutine(_stage.GamerDramaLose());
        for (var angle = _stage.BattleCamera.FieldOfView; !defeat.Ended; angle = _stage.BattleCamera.FieldOfView)
        {
            Frames();
            Assert.True(_stage.BattleCamera.FieldOfView <= angle);
        }
        Assert.Equal(_stage.Dolly.ZoomedFov, _stage.BattleCamera.FieldOfView);
    }

    [Fact]
    public void The_camera_shows_an_enemy_who_is_still_alive_after_a_defeat()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        Kill(0);
        Run(_stage.GamerDramaLose());
        Assert.Equal(0.5f, _stage.BattleCamera.WorldToViewport(View(1).GetFocusWorld()).X, 0.05f);
    }

    [Fact]
    public void A_tapped_chest_is_collected_at_once_and_counts_once()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        var (gold, first) = (ConfigManager.Data.Settings.GoldCurrencyId, Wave.Enemies[0]);
        first.WaveEnemy!.Rewards.Add(new() { Type = LootItemType.Currency, Id = gold, Amount = 30 });
        Wave.Enemies[1].WaveEnemy!.Rewards = [new() { Type = LootItemType.Currency, Id = gold, Amount = 400 }];
        var whole = Wave.Enemies.Sum(enemy => enemy.WaveEnemy!.GetDropCurrencyAmount(gold));
        Kill(0);
        Kill(1);
        Run(_stage.GamerAttackEnd());
        var chest = Assert.Single(_stage.StageWorld.GetAllBelow<TreasureDrop>());
        var place = _stage.BattleCamera.WorldToScreen(chest.Transform.Position);
        Assert.Null(_stage.PickDrop(new(place.X, place.Y + 200)));
        Assert.Equal(first, _stage.PickDrop(new(place.X, place.Y)));
        Run(_stage.CollectEnemyDrop(Wave, first));
        Run(_hud.CollectEnemyDrop(Wave, first));
        Frames(70);
        Assert.Equal(Util.Format("{0:N0}", whole - 400), _hud.LootText.Text);
        Assert.Null(_stage.PickDrop(new(place.X, place.Y)));
        Run(_hud.CollectAllEnemyDrops(Wave));
        Frames(70);
        Assert.Equal(Util.Format("{0:N0}", whole), _hud.LootText.Text);
    }

    [Fact]
    public void An_attack_ends_with_its_hit_or_the_enemys_death()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        var start = World.Clock.Time;
        Run(_stage.EnemyAttack(Wave.Enemies[0]));
        Assert.InRange(World.Clock.Time - start, 0.1, 1.5);
        var attack = _stage.StartRoutine(_stage.EnemyAttack(Wave.Enemies[1])!);
        Frames();
        Kill(1);
        Frames(2);
        Assert.True(attack.Succeeded);
        AssertCalm();
    }

    [Fact]
    public void A_tap_targets_the_nearest_enemy_and_a_second_one_removes_the_target()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        var place = _stage.BattleCamera.WorldToScreen(View(1).GetFocusWorld());
        Assert.Same(Wave.Enemies[1], _stage.PickEnemy(place.X + 20, place.Y + 90));
        _stage.SelectEnemy(Wave.Enemies[0]);
        _stage.SelectEnemy(Wave.Enemies[1]);
        Assert.Equal((Wave.Enemies[1], 2), (_battle.SelectedEnemy, _battle.ManualTargetCount));
        Frames(30);
        Assert.False(View(0).EnemyHudView!.SelectedIndicator!.Active);
        Assert.True(View(1).EnemyHudView!.SelectedIndicator!.Active);
        _stage.SelectEnemy(Wave.Enemies[1]);
        Frames(30);
        Assert.Null(_battle.SelectedEnemy);
        Assert.Null(_stage.StageWorld.Find("EnemyAnchor")?.GetBelow<MachineEventHook>());
        AssertCalm();
    }

    [Fact]
    public void The_next_wave_is_one_stop_further_and_the_old_one_is_removed_when_the_camera_arrives()
    {
        Begin("teapot_frog", "umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        var (previous, place) = (View(0), View(0).Transform.Position);
        AnnounceWave();
        Frames(64);
        Assert.True(previous.IsAlive());
        Run(_stage.SpawnEnemies(Wave));
        Assert.False(previous.IsAlive());
        Assert.Equal(300, View(0).Transform.Position.Z - place.Z, 0.1f);
        Assert.Equal(StageData.EyeDistance, View(0).Transform.Position.Z - _stage.Dolly.Transform.Position.Z, 0.1f);
        AssertCalm();
    }

    [Fact]
    public void A_raid_boss_is_in_front_of_the_camera_before_the_transition_ends()
    {
        _battle = BattleStagePage.MakeBattle(ConfigManager.Data, "moth_queen");
        Run(_stage.StartBattle(_battle));
        _battle.CurrentWaveIdx++;
        Run(_stage.SetupWave(Wave));
        Frames();
        Assert.Equal(StageData.EyeDistance, _stage.Container.Transform.Position.Z - _stage.Dolly.Transform.Position.Z, 0.1f);
    }

    [Fact]
    public void A_boss_is_introduced_when_its_figure_is_loaded()
    {
        Begin("moth_queen");
        Run(_stage.SpawnEnemies(Wave));
        // The stage isn't idle until the camera has shown the boss.
        Assert.Equal("The Moth Queen", _hud.FocusPanel!.EnemyName.Text);
        Assert.False(_hud.FocusPanel.Group.Object.Active);
        AssertCalm();
    }

    [Fact]
    public void The_displays_of_enemies_are_hidden_while_the_camera_shows_one_of_them()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        var focus = _stage.FocusOnEnemy(Wave.Enemies[1]);
        Frames(64);
        Assert.Equal((1, 0), (_hud.FocusPanel!.Group.Opacity, Group.OpacityOf(View(0).EnemyHudView!.Object)));
        for (var frame = 0; !focus.Ended && frame < 640; frame++) Frames();
        Assert.Equal(1, Group.OpacityOf(View(0).EnemyHudView!.Object));
    }

    [Fact]
    public void The_description_of_an_icon_closes_when_the_player_lets_go_even_if_the_icon_is_gone()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var icon = new SceneObject("icon", _hud.Object, layout: true);
        icon.Rect.SetSize(Axis.Horizontal, 30);
        icon.Rect.SetSize(Axis.Vertical, 30);
        icon.Add(new InteractiveItem());
        icon.Add(new TouchInteractiveItemHandler());
        icon.Add(new SkillStatusIcon { Skill = Wave.Enemies[0].Skills.OfType<BattleEnemySkill>().First() });
        _stage.ConfigureIcon(icon);
        Frames();
        var place = World.Pointer.PlaceOf(icon);
        World.Pointer.Push(new InputEvent.PointerDown(place));
        Frames(20);
        icon.Destroy();
        Frames(20);
        Assert.Equal(1, _hud.StatusInfo!.Group.Opacity);
        World.Pointer.Push(new InputEvent.PointerUp(place));
        Frames(20);
        Assert.False(_hud.StatusInfo.Container.Active);
    }

    [Fact]
    public void An_enemy_without_an_entrance_is_visible_immediately()
    {
        Begin("teapot_frog+umbrella_bat");
        foreach (var enemy in Wave.Enemies) enemy.WaveEnemy!.SkipIntro = true;
        var start = World.Clock.Time;
        Run(_stage.SpawnEnemies(Wave));
        Assert.True(World.Clock.Time - start < 4);
        Assert.All(_stage.GetBattleEnemyViews().Values, view => Assert.True(view.AnimatorView!.Fighter.Figure.Visible));
        Assert.All(_stage.GetBattleEnemyViews().Values, view => Assert.False(view.AnimatorView!.CardFace.Visible));
        AssertCalm();
    }

    [Fact]
    public void Enemies_do_not_wait_for_those_without_an_entrance()
    {
        Begin("teapot_frog+umbrella_bat");
        Wave.Enemies[0].WaveEnemy!.SkipIntro = true;
        Run(_stage.SpawnEnemies(Wave));
        Assert.All([0, 1], enemy => Assert.Equal("idle", View(enemy).AnimatorView!.Animator!.State()!.Name));
        AssertCalm();
    }

    [Fact]
    public void Summoned_enemies_take_the_positions_of_dead_ones()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        var place = View(1).Transform.Position;
        Kill(1);
        Run(_stage.GamerAttackEnd());
        var summoned = BattleStagePage.MakeBattle(ConfigManager.Data, "sock_wolf").Waves[0].Enemies;
        Load(summoned);
        Wave.Enemies.AddRange(summoned);
        Run(_stage.SkillSpawnEnemies(summoned, new() { Formation = Wave.EnemyFormationId }));
        Assert.Equal(place, View(2).Transform.Position);
        Frames(200);
        Assert.Equal("idle", View(2).AnimatorView!.Animator!.State()!.Name);
        AssertCalm();
    }

    [Fact]
    public void Summoned_enemies_take_the_free_positions_of_a_small_wave()
    {
        Begin("teapot_frog+umbrella_bat");
        (Wave.EnemyFormationId, Wave.EnemyFormation) = ("three", ConfigManager.Data.EnemyFormations!["three"]);
        Run(_stage.SpawnEnemies(Wave));
        Assert.Equal(2, BattleEnemySummonSlotsUtil.GetNumberAliveInFormation("three"));
        var summoned = BattleStagePage.MakeBattle(ConfigManager.Data, "sock_wolf").Waves[0].Enemies;
        Load(summoned);
        Run(_stage.SkillSpawnEnemies(summoned, new() { Formation = "three" }));
        Assert.Equal([.. Wave.Enemies, .. summoned], Enumerable.Range(0, 3).Select(static slot => BattleEnemySummonSlotsUtil.GetEnemyAtIndex(slot, "three")));
    }

    [Fact]
    public void The_display_of_a_dead_enemy_does_not_return_with_summoned_ones()
    {
        Begin("teapot_frog+umbrella_bat");
        Run(_stage.SpawnEnemies(Wave));
        var summoned = BattleStagePage.MakeBattle(ConfigManager.Data, "sock_wolf").Waves[0].Enemies;
        Load(summoned);
        Frames(64);
        var display = View(1).EnemyHudView!;
        Kill(1);
        for (var frame = 0; display.OpacityGroup.Opacity == 1 && frame < 640; frame++) Frames();
        Wave.Enemies.AddRange(summoned);
        Run(_stage.SkillSpawnEnemies(summoned, new() { Formation = Wave.EnemyFormationId }));
        Frames(64);
        Assert.False(display.IsAlive());
    }

    [Theory]
    [InlineData("jack_in_the_box", "matchbox_twins+matchbox_twins")]
    [InlineData("pincushion+jack_in_the_box+pincushion", "matchbox_twins")]
    public void The_displays_of_summoned_enemies_cover_no_others(string wave, string allies)
    {
        Begin(wave);
        Run(_stage.SpawnEnemies(Wave));
        var summoned = BattleStagePage.MakeBattle(ConfigManager.Data, allies).Waves[0].Enemies;
        Load(summoned);
        Wave.Enemies.AddRange(summoned);
        Run(_stage.SkillSpawnEnemies(summoned, new() { Formation = "wings" }));
        Frames(2);
        var displays = Enumerable.Range(0, Wave.Enemies.Count).Select(i => View(i).EnemyHudView!)
            .ToLookup(static display => display.IsFixed, static display => display.Rect);
        var (boss, others) = (displays[true].Single(), displays[false].OrderBy(static rect => rect.LocalPosition.X).ToList());
        for (var i = 1; i < others.Count; i++)
            Assert.True(others[i - 1].LocalPosition.X + others[i - 1].Box.Right < others[i].LocalPosition.X + others[i].Box.Left);
        Assert.True(World.Renderer.ToScreen(boss, new(0, boss.Box.Bottom)).Y > World.Renderer.ToScreen(others[0], new(0, others[0].Box.Top)).Y);
    }

    [Fact]
    public void The_displays_of_five_enemies_stand_side_by_side()
    {
        Begin("teapot_frog+umbrella_bat+teapot_frog+umbrella_bat+teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        Frames(2);
        var rects = Enumerable.Range(0, 5).Select(i => View(i).EnemyHudView!.Rect).OrderBy(static rect => rect.LocalPosition.X).ToList();
        Assert.Single(rects.Select(static rect => rect.LocalPosition.Y).Distinct());
        for (var i = 1; i < rects.Count; i++) Assert.True(Edge(rects[i - 1], rects[i - 1].Box.Right) < Edge(rects[i], rects[i].Box.Left));

        static float Edge(LayoutRect rect, float x) => rect.LocalPosition.X + x * rect.LocalScale.X;
    }

    [Fact]
    public void An_ambient_effect_can_control_its_enemy()
    {
        ConfigManager.Data.HeroAssets["teapot_frog"].AmbientFxAssetPath = "templates/battle/enemyEffect";
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        Assert.Same(View(0).AnimatorView, View(0).AnimatorView!.AmbientFx!.Need<MonsterFXView>().AnimatorView);
    }

    [Fact]
    public void Effects_follow_the_enemy_instead_of_their_placeholders()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            File.WriteAllText(Path.Combine(folder.CreateSubdirectory("templates").FullName, "sparks.xml"), """
                <Template><Object><Figure id="placeholder"/><Object id="spark"><and.BoneFollower bone="Hit" figure="placeholder"/></Object></Object></Template>
                """);
            World.Provide(new Assets(folder.FullName, World.Service<Assets>()));
            World.Provide(new SceneFiles());
            var data = ConfigManager.Data;
            data.HeroAssets["teapot_frog"].AmbientFxAssetPath = "templates/sparks";
            foreach (var enemy in data.Enemies.Values) enemy.DeathFxAsset.AssetPath = "templates/sparks";
            Begin("teapot_frog");
            Run(_stage.SpawnEnemies(Wave));
            var view = View(0).AnimatorView!;
            foreach (var effect in new[] { view.AmbientFx!, view.ExplosionFxObj! })
            {
                Assert.Empty(effect.GetAllBelow<Figure>(inactiveToo: true));
                Assert.Same(view.Fighter.Figure, effect.NeedBelow<BoneFollower>(inactiveToo: true).Figure);
            }
        }
        finally { folder.Delete(recursive: true); }
    }

    /// <summary>Other particles get the colour itself.</summary>
    [Fact]
    public void The_picture_of_a_dead_enemy_only_takes_the_hue_of_its_affinity()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var view = View(0).AnimatorView!;
        var particles = view.ExplosionFxObj!.GetAllBelow<ParticleSystem>(inactiveToo: true);
        var other = particles.Find(static system => system.Get<ParticleSetColor>().IsAlive())!;
        var picture = particles.Find(static system => system.Object.Tag == "EnemyHeroMaterial")!;
        picture.Object.Add<ParticleSetColor>();
        picture.StartColor = Color.Parse("#806070");
        view.EventKillRenderer();
        var affinity = Wave.Enemies[0].AffinityId.GetBaseColor();
        Assert.Equal(affinity, other.StartColor);
        Assert.Equal(Color.Parse("#806070").HueShift(affinity), picture.StartColor);
    }

    [Fact]
    public void A_transformed_enemy_can_return_to_its_own_figure()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var (figure, looks) = (View(0).AnimatorView!.Fighter.Figure, ConfigManager.Data.HeroAssets);
        var original = figure.Data;
        var (bat, wolf) = (Figure("umbrella_bat"), Figure("sock_wolf"));
        foreach (var look in new[] { "umbrella_bat", "sock_wolf", "umbrella_bat" }) Wear(looks[look]);
        Assert.Same(bat, figure.Data);
        Wear(null);
        Assert.Same(wolf, figure.Data);
        Wear(looks["teapot_frog"]);
        Assert.Same(original, figure.Data);
        Wear(null);
        Assert.Same(original, figure.Data);
        AssertCalm();

        void Wear(HeroAsset? look) => Run(_stage.EnemyLoadSkeleton(Wave.Enemies[0], look));

        FigureData Figure(string look)
        {
            var request = BundleManager.Instance.GetAsset<FigureData>(looks[look].BundleId, looks[look].GetAnimAssetPath(), AssetType.HeroAnimated);
            Until(() => request.Done);
            return request.Asset!;
        }
    }

    [Fact]
    public void The_bar_is_red_below_a_quarter_of_the_health_as_long_as_the_enemy_lives()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var (enemy, display) = (Wave.Enemies[0], View(0).EnemyHudView!);
        foreach (var (part, isRed) in new[] { (0.25, false), (0.24, true), (0.5, false), (0.1, true), (0.0, false) })
        {
            enemy.CurrentHealthPoints = enemy.MaxHealthPoints * part;
            Run(_stage.EnemyHealthChanged());
            Frames();
            Assert.Equal(isRed, display.BarFillImage.OverridePicture is not null);
            Assert.Equal((float)part, display.Health.Progress, 1e-3f);
        }
    }

    [Theory]
    [InlineData("{level}: {display}")]
    [InlineData("{rb.level}: {rb.display}")]
    public void A_display_can_format_the_name_with_the_symbols_of_raid_bosses(string format)
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var (enemy, original) = (Wave.Enemies[0], View(0).EnemyHudView!);
        original.NameRichLabel!.Text = format;
        var display = original.Object.Copy().Need<EnemyHudView>();
        display.Setup(View(0), _stage.BattleCamera, depthOffset: 0);
        Assert.Equal($"{enemy.Level + 1}: {enemy.Enemy.ConfigHero.Display}", display.NameRichLabel!.Text);
    }

    [Fact]
    public void Healing_of_an_enemy_is_shown_as_a_number()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        foreach (var (change, isCorrection) in new[] { (-100, false), (30, true), (60, false) })
        {
            Wave.Enemies[0].CurrentHealthPoints += change;
            Run(_stage.EnemyHealthChanged(isCorrection));
            Assert.Equal(change == 60 ? "+60" : null, _hud.Numbers.GetBelow<Label>()?.Text);
        }
    }

    [Fact]
    public void Only_the_newest_status_icons_of_an_enemy_are_shown_with_the_number_of_the_others()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var (display, row) = (View(0).EnemyHudView!, View(0).StatusIconContainer!.Need<StatusIconRow>());
        var icons = new List<SceneObject>();
        for (var i = 0; i < 5; i++)
        {
            icons.Add(new SceneObject($"icon {i}", display.Object));
            display.AddSkillStatusIcon(icons[i]);
        }
        Frames();
        Assert.Equal([0f, 0, 1, 1, 1], icons.ConvertAll(icon => icon.Need<Group>().Opacity));
        Assert.Equal(("+2", true), (row.More.Text, row.More.Object.Active));
        icons[3].Destroy();
        icons[4].Destroy();
        Frames(2);
        Assert.Equal([1f, 1, 1], icons[..3].ConvertAll(icon => icon.Need<Group>().Opacity));
        Assert.False(row.More.Object.Active);
        foreach (var icon in icons[..3]) icon.Destroy();
        Frames(2);
        Assert.False(row.Plate.Object.Active);
    }

    [Fact]
    public void An_enemy_that_attacks_twice_in_a_row_strikes_twice()
    {
        Begin("teapot_frog");
        Run(_stage.SpawnEnemies(Wave));
        var strikes = 0;
        View(0).Object.NeedBelow<Figure>().EventRaised += what => strikes += what == "Attack" ? 1 : 0;
        Run(_stage.EnemyAttack(Wave.Enemies[0]));
        Run(_stage.EnemyAttack(Wave.Enemies[0]));
        Assert.Equal(2, strikes);
    }

    [Fact]
    public void Outdated_health_events_do_not_shake_the_stage()
    {
        Begin("teapot_frog");
        Frames(200);
        var mount = BattleCameraMount.Find(World)!;
        var rest = mount.Transform.LocalPosition;
        _stage.TeamHealthChanged(500, 5);
        _stage.TeamHealthChanged(100, 4);
        Frames(2);
        Assert.Equal(rest, mount.Transform.LocalPosition);
        _stage.TeamHealthChanged(400, 5);
        Frames(2);
        Assert.NotEqual(rest, mount.Transform.LocalPosition);
    }

    [Fact]
    public void Enemies_without_a_formation_slot_are_placed_side_by_side()
    {
        Begin("teapot_frog+umbrella_bat");
        Wave.EnemyFormation = ConfigManager.Data.EnemyFormations!["one"];
        Run(_stage.SpawnEnemies(Wave));
        Assert.True(View(1).Transform.Position.X - View(0).Transform.Position.X > 80);
        AssertCalm();
    }
}
