/*
 * Checks the texts and icons that ConfigureForPvpActivity puts on the two sides of a hero. The
 * constructor builds a cast with two heroes of one kind and a SmallBattle that supplies formula
 * values; xUnit creates a new instance for each test, so tests can edit the configuration freely.
 * A test first adds skills and links them to the kind, a relic, a scroll or a leader, then starts
 * the game, then configures the hero and compares Words and Icons. IsQuiet checks that the
 * evaluation of formulas has left no provider behind on the shared context.
 */
using QV.Config;
using Vantorial.Tests;
using static QV.Config.SkillEffectType;
using Relic = QV.Profile.Relic;

namespace Vantorial.Schema.Tests;

/// <summary>Burn skills are shown on the left, poison skills on the right.</summary>
public sealed class PvpBadgeTests
{
    private readonly SmallCast _cast = new();
    private readonly QV.Profile.Hero _hero, _leader;
    /// <summary>
    /// The icon names are matched with the types of skills, so "burn" goes left and "poison" right
    /// for both roles. Only the situations differ: a skill limited to "defence" must not show up
    /// while attacker icons are used.
    /// </summary>
    private readonly GuildWarActivity _war = new()
    {
        AttackerIconLeft = "burn", AttackerIconRight = "poison", DefenderIconLeft = "burn", DefenderIconRight = "poison",
        AttackerSituationIds = ["attack"], DefenderSituationIds = ["defence"],
    };

    public PvpBadgeTests()
    {
        _hero = _cast.Game.AddHero("hero", SmallCast.Hero);
        _leader = _cast.Game.AddHero("leader", SmallCast.Hero);
        // Formulas that read rage start from this default of 2 until a skill changes the variable.
        _cast.Data.ExpressionVars["rage"] = new("rage", ExprVarType.Hero) { DefaultValueExpression = new(2) };
        _cast.Game.Battle = new SmallBattle(_cast.Data);
    }

    private QV.Config.Hero Kind => _cast.Data.Heroes[SmallCast.Hero];
    private (string? Left, string? Right) Words => (_hero.LeftSubString, _hero.RightSubString);
    private (string? Left, string? Right) Icons => (_hero.LeftIcon?.AssetId, _hero.RightIcon?.AssetId);

    /// <summary>Whether the stack of formula providers is empty.</summary>
    private bool IsQuiet =>
        Enum.GetValues<ExprVarType>().All(owner => _cast.Data.SharedExpressionContext.GetContext(owner).Source == _cast.Data.SharedExpressionContext);

    private static Expression Formula(params ExprTerm[] terms) => new([.. terms]);

    /// <summary>
    /// A call is spelled out as separate terms: the operator, an opening bracket, the name as a
    /// literal, and a closing bracket.
    /// </summary>
    private static Expression Rage => Formula(new(ExprOp.Var), new(ExprOp.Open), new(ExprOp.Literal) { Literal = "rage" }, new(ExprOp.Close));

    /// <summary>Adds a passive skill that shows its power on a badge.</summary>
    private Skill AddPassive(string id, string type, params SkillEffect[] effects)
    {
        // The UI effect comes first, so its power fills {0} in the description. The first of the
        // extra effects with a value to show fills {1}.
        var skill = _cast.AddSkill(id, [new(UI) { Value = Formula(new ExprTerm(ExprOp.POW)) }, .. effects]);
        (skill.Types, skill.Description, skill.SkillTriggers) = ([type], LocalizedString.CreateString("{0}"), [new(SkillTriggerType.Always)]);
        return skill;
    }

    [Fact]
    public void Badge_texts_include_the_results_of_passive_skills()
    {
        var fire = AddPassive("fire", "burn", new SkillEffect(Announce) { Value = Rage });
        (fire.Power, fire.Description) = (7, LocalizedString.CreateString("{0} {1}"));
        // AddVar has no value here and counts as adding 1. It must run before the sub-skill,
        // because scaling first would give 2 * 10 + 1 = 21 instead of 30.
        var temper = _cast.AddSkill("temper", new SkillEffect(AddVar) { ExprVar = "rage" }, new SkillEffect(SubSkill) { Skillids = ["outburst"] });
        var outburst = _cast.AddSkill("outburst", new SkillEffect(ScaleVar) { ExprVar = "rage", Value = Formula(new ExprTerm(ExprOp.ATK)) });
        // This skill waits for a tap. It belongs to the hero like the others, but must leave rage
        // alone when badges are calculated.
        var blow = _cast.AddSkill("blow", new SkillEffect(SetVar) { ExprVar = "rage" });
        temper.SkillTriggers = [new(SkillTriggerType.Always)];
        outburst.SkillTriggers = [new(SkillTriggerType.OnInstance)];
        blow.SkillTriggers = [new(SkillTriggerType.HeroTap)];
        // "fire" stands before "temper" and still shows 30, so the texts have to be made after the
        // passive skills have changed the variables, not while going through the list.
        Kind.AdditionalSkillIds = ["blow", "fire", "temper"];
        _cast.Game.Start();
        _hero.ConfigureForPvpActivity(_war, [], useAttackerIcons: true);
        // The default of 2, plus 1, times the attack of 10.
        Assert.Equal(("7 30", ""), Words);
        Assert.Equal(("icon", null), Icons);
        Assert.True(IsQuiet);

        // Without an activity, the texts become empty strings and the icons null, so nothing of
        // the previous configuration remains.
        _hero.ConfigureForPvpActivity(null, [], useAttackerIcons: true);
        Assert.Equal((("", ""), (null, null)), (Words, Icons));
    }

    /// <summary>
    /// The attacker's situations contain "attack" but not "defence", so the second row expects no
    /// text from any source. In the first row the three numbers tell the sources apart: 6 is the
    /// base power of the relic, 9 the power of the scroll, and 5 the skill's own power.
    /// </summary>
    [Theory]
    [InlineData("attack", "6", "9", "5")]
    [InlineData("defence", "", "", "")]
    public void Skills_of_gear_and_leaders_apply_in_their_situations(string situation, string relic, string scroll, string leader)
    {
        // This power only shows through the leader; a relic or scroll replaces it with its own.
        AddPassive("gift", "burn").Power = 5;
        _cast.Data.GearSituations["there"] = new() { SituationIds = [situation] };
        _cast.Data.Relics["mask"] = new() { SkillIds = ["gift"], DefenderSkillIds = [], GearSituationId = "there", PowerBase = 6 };
        _cast.Data.Scrolls["song"] = new() { SkillIds = ["gift"], GearSituationId = "there", Power = 9 };
        _cast.Game.Start();
        var mask = Relic.TempRelic(_cast.Data, "mask", 0, 0);
        _hero.ConfigureForPvpActivity(_war, [mask], useAttackerIcons: true);
        Assert.Equal((relic, ""), Words);
        _hero.ConfigureForPvpActivity(_war, [], useAttackerIcons: true, scrolls: [_cast.Data.Scrolls["song"]]);
        Assert.Equal((scroll, ""), Words);

        // Both heroes are of this kind, so either can be the leader with the same skill. Which of
        // them counts depends on leaderIndex alone.
        Kind.LeaderSkillId = "gift";
        // A leader skill has no gear situation, so the restriction is put on the skill itself.
        _cast.Data.Skills["gift"].SituationIds = [situation];
        _cast.Game.Start();
        _hero.ConfigureForPvpActivity(_war, [], useAttackerIcons: true, [_hero, _leader], leaderIndex: 1);
        Assert.Equal((leader, ""), Words);
        // Heroes don't contribute a leader skill to themselves.
        _hero.ConfigureForPvpActivity(_war, [], useAttackerIcons: true, [_hero, _leader], leaderIndex: 0);
        Assert.Equal(("", ""), Words);
    }

    [Fact]
    public void Hidden_skills_have_an_icon_without_text()
    {
        var hidden = AddPassive("hidden", "burn");
        var both = AddPassive("both", "burn");
        hidden.HideInUi = true;
        hidden.IconAssetId = "other icon";
        // A skill with two types gives its icon to both sides but its text only to the left one,
        // hence "3" on the left and an empty text on the right.
        both.Types = ["burn", "poison"];
        both.Power = 3;
        // "hidden" comes first and so determines the left icon, although the left text comes from
        // "both".
        Kind.AdditionalSkillIds = ["hidden", "both"];
        _cast.Game.Start();
        _hero.ConfigureForPvpActivity(_war, [], useAttackerIcons: true);
        Assert.Equal((("3", ""), ("other icon", "icon")), (Words, Icons));
    }

    [Fact]
    public void Defenders_show_defender_skills_and_additional_ones()
    {
        // The description of each skill is its id, so the texts reveal which skill reached which
        // side.
        foreach (var (id, type) in new[] { ("guard", "poison"), ("floor", "burn") })
            _cast.Data.EnemySkills[id] = new([type], SmallGame.Text, [], LocalizedString.CreateString(id), "icon", [], [], [], [], false)
            {
                SkillEffects = [new(UI)], SkillTriggers = [new(EnemySkillTriggerType.SelfBirth)],
            };
        // One skill comes from the hero's kind and the other from the argument additionalSkillIds;
        // both have to appear.
        Kind.DefenderSkillIds = ["guard"];
        _cast.Game.Start();
        _hero.ConfigureForPvpActivity(_war, [], useAttackerIcons: false, additionalSkillIds: ["floor"]);
        Assert.Equal((("floor", "guard"), ("icon", "icon")), (Words, Icons));
    }

    [Fact]
    public void An_invalid_formula_leaves_the_context_stack_clean()
    {
        // An addition without operands can't be evaluated. Starting the game accepts it, and the
        // exception only comes when the hero is configured.
        AddPassive("broken", "burn", new SkillEffect(SetVar) { ExprVar = "rage", Value = Formula(new ExprTerm(ExprOp.Add)) });
        Kind.AdditionalSkillIds = ["broken"];
        _cast.Game.Start();
        Assert.Throws<FormatException>(() => _hero.ConfigureForPvpActivity(_war, [], useAttackerIcons: true));
        // Providers that were put on the context before the exception must be removed on the way
        // out, or later formulas would read the values of this hero.
        Assert.True(IsQuiet);
    }

    [Fact]
    public void Endless_skill_creation_is_stopped()
    {
        // Each echo creates two more, so the number doubles with every level and would never end
        // without a limit. The text stays a single "1", as the copies add nothing to it.
        AddPassive("echo", "burn", new SkillEffect(NewSkill) { Skillids = ["echo", "echo"] }).Power = 1;
        Kind.AdditionalSkillIds = ["echo"];
        _cast.Game.Start();
        _hero.ConfigureForPvpActivity(_war, [], useAttackerIcons: true);
        Assert.Equal("1", _hero.LeftSubString);
    }
}
