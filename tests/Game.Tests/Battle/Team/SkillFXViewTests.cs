using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Uses effects whose state machine takes half a second per attack.</summary>
public sealed class SkillFXViewTests : SkillBattle
{
    private const string Graph = """
        <Machine>
          <State name="ready"><On event="Attack" to="strikes"/> <On event="HeroIcon" to="ready"/></State>
          <State name="strikes" then="ready"><Hold/><Wait seconds="0.5"/><Release/></State>
        </Machine>
        """;

    private SkillFXView _view = null!;
    private SceneObject _effect = null!;

    private void Open(int copies)
    {
        Data.FlyoffFormats[FlyoffFormat.DefaultKey] = new(FlyoffFormat.DefaultKey, "", 0, new() { Value = "{damage:N0}" }, AffinityID.Any, AffinityID.Any,
            false, false, false)
        { RangeMaxAsDouble = double.MaxValue };
        Data.FlyoffFormats[FlyoffFormat.DefaultKey].Setup(Data, FlyoffFormat.DefaultKey);
        Begin();
        _effect = new SceneObject("effect", World.PersistentScene.Root, layout: false);
        var machine = new SceneObject("machine", _effect, layout: false);
        machine.Add(new Machine { Graph = MachineGraph.Parse(Graph) });
        _view = _effect.Add(new SkillFXView { InstantiateChildren = copies });
    }

    private List<bool> Playing => [.. _effect.GetAllBelow<Machine>().Select(static machine => machine.Enabled)];

    private SceneObject Target(string name) => new(name, World.PersistentScene.Root, layout: false);

    private GamerAttackData Hit(double points, bool critical = false) =>
        new() { Hero = Ann, Enemy = Enemies[0], FlyoffPoints = points, Affinity = AffinityID.Fire, IsCritical = critical };

    [Fact]
    public void Each_target_has_its_own_state_machine()
    {
        Open(copies: 3);
        var (left, right) = (Target("left"), Target("right"));
        _view.StartRoutine(_view.SkillAttackFX([left, right], [Hit(1), Hit(2)]));
        Assert.Equal([true, true, false], Playing);
        Assert.Equal([left, right], _effect.GetAllBelow<Machine>().Take(2).Select(static machine => machine.GetMachineVar("enemyView")));
        Frames(40);
        Assert.Equal([false, false, false], Playing);
    }

    [Fact]
    public void Simultaneous_single_hits_do_not_wait_for_each_other()
    {
        Open(copies: 2);
        for (var i = 0; i < 3; i++) _view.StartRoutine(_view.SkillAttackFX(Target($"{i}"), Hit(i)));
        Assert.Equal([true, true], Playing);
        // The third one has to wait.
        Frames(40);
        Assert.Equal([true, false], Playing);
        Frames(40);
        Assert.False(_view.MachineActive);
    }

    [Theory]
    [InlineData(1234, false, "1,234")]
    [InlineData(1234, true, "1,234!")]
    [InlineData(0, true, "")]
    public void The_state_machine_receives_the_index_of_the_hit(double points, bool critical, string text)
    {
        Open(copies: 1);
        Data.Affinities[AffinityID.Fire] = new(AffinityID.Fire, LocalizedString.CreateString("Fire"), "", "", "FF0000");
        var machine = _effect.NeedBelow<Machine>();
        _view.PrepareSkillAttack(machine, Hit(points, critical));
        Assert.Equal((text, new Color(1, 0, 0)), (machine.GetMachineVar("particleText"), machine.GetMachineVar("color")));
    }

    [Theory]
    [InlineData(SkillEffectType.Damage, 1, "against fire")]
    [InlineData(SkillEffectType.DamageExact, 1, FlyoffFormat.DefaultKey)]
    [InlineData(SkillEffectType.DamagePierce, 2, "against fire")]
    [InlineData(SkillEffectType.DamagePierce, 0.5, FlyoffFormat.DefaultKey)]
    public void Only_damage_that_ignores_the_targets_affinity_ignores_its_format(SkillEffectType type, double multiplier, string format)
    {
        HeroSkill("skill", SkillTriggerType.TeamDamageDealt, Effect(type, 10));
        Data.AffinityRelationships[AffinityID.Fire] = [new(AffinityID.Fire, AffinityID.Fire, multiplier)];
        var fiery = new FlyoffFormat("", "", -1, new() { Value = "" }, AffinityID.Any, AffinityID.Fire, false, false, false) { RangeMaxAsDouble = -1 };
        Data.FlyoffFormats["against fire"] = fiery;
        fiery.Setup(Data, "against fire");
        Open(copies: 1);
        Enemies[0].Enemy.SetAffinity(AffinityID.Fire);
        Give(Ann, "skill");
        var hits = new Hits();
        Controller.AddObserver(hits);
        Happen(SkillTriggerType.TeamDamageDealt);
        var machine = _effect.NeedBelow<Machine>();
        _view.PrepareSkillAttack(machine, Assert.Single(hits.Attacks));
        Assert.Equal(format, machine.GetMachineVar("flyoffFormat"));
    }

    [Theory]
    [InlineData(AffinityID.Any, "Boo! {damage:N0}", "Boo! 10")]
    [InlineData(AffinityID.Any, "Boo! {amount}", "10")]
    [InlineData(AffinityID.Water, "Boo! {damage:N0}", "SHIELDED")]
    public void The_text_of_a_skill_flies_off_with_its_damage(AffinityID limit, string announced, string text)
    {
        var damage = Effect(SkillEffectType.Damage, 10);
        if (limit != AffinityID.Any) damage.Affinity = limit;
        HeroSkill("skill", SkillTriggerType.TeamDamageDealt, new(SkillEffectType.FlyOff) { Announce = new() { Value = announced } }, damage);
        var shielded = new FlyoffFormat("", "", 0, new() { Value = "SHIELDED" }, AffinityID.Any, AffinityID.Any, false, false, true) { RangeMaxAsDouble = -1 };
        Data.FlyoffFormats["shielded"] = shielded;
        shielded.Setup(Data, "shielded");
        Open(copies: 1);
        Give(Ann, "skill");
        var hits = new Hits();
        Controller.AddObserver(hits);
        Happen(SkillTriggerType.TeamDamageDealt);
        var machine = _effect.NeedBelow<Machine>();
        _view.PrepareSkillAttack(machine, Assert.Single(hits.Attacks));
        Assert.Equal(text, machine.GetMachineVar("particleText"));
    }

    [Fact]
    public void A_basic_attack_does_not_name_the_skill_of_the_previous_one()
    {
        var named = new FlyoffFormat("", "", 0, new() { Value = "{damage:N0}[{skill}]" }, AffinityID.Any, AffinityID.Any, false, false, false)
        {
            RangeMaxAsDouble = -1,
        };
        Data.FlyoffFormats["named"] = named;
        named.Setup(Data, "named");
        HeroSkill("skill", SkillTriggerType.TeamDamageDealt, Effect(SkillEffectType.Damage, 10)).Display = new() { Value = "Ember" };
        Open(copies: 1);
        Give(Ann, "skill");
        var hits = new Hits();
        Controller.AddObserver(hits);
        Happen(SkillTriggerType.TeamDamageDealt);
        Assert.Equal(["10[Ember]", "5[]"], new[] { Assert.Single(hits.Attacks), Hit(5) }.Select(TextOf));

        object? TextOf(GamerAttackData attack)
        {
            var machine = _effect.NeedBelow<Machine>();
            _view.PrepareSkillAttack(machine, attack);
            return machine.GetMachineVar("particleText");
        }
    }

    private sealed class Hits : IBattleControllerObserver
    {
        public List<GamerAttackData> Attacks { get; } = [];

        System.Collections.IEnumerator? IBattleControllerObserver.GamerSkillAttack(BattleHeroSkill skill, GamerAttackData attack)
        {
            Attacks.Add(attack);
            return null;
        }
    }

    [Fact]
    public void An_icon_created_by_an_effect_is_passed_on_once()
    {
        Open(copies: 1);
        var (first, second) = (Target("first"), Target("second"));
        var info = new Dictionary<string, object?> { ["sprite"] = null };
        _view.Set("Icon", first);
        Run(_view.SkillFXEvent("HeroIcon", info));
        Assert.Same(first, info["Icon"]);
        _view.Set("Icon", second);
        Run(_view.SkillFXEvent("HeroIcon", info));
        Assert.Equal((true, false), (first.IsAlive(), second.IsAlive()));
    }
}
