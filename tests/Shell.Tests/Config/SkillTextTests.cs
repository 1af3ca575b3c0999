/*
 * Checks how placeholders in a skill's description turn into that skill's numbers and names. The
 * constructor builds one skill with three damage effects, and the tests pass a text through the
 * Text helper, which makes a new SkillTexts over the shared data and skill for each call. One test
 * leaves this path and fills a FlyoffFormat, which has to be set up with the data before it can
 * format a hit.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class SkillTextTests : TestWorld
{
    private readonly Data _data = new() { Context = new GameDataContext(), Affinities = [], HeroTypes = [], SkillTypes = [] };
    private readonly Skill _skill;

    public SkillTextTests()
    {
        // The same localized "Fire" names the affinity and the skill, so {0.affinity} and
        // {display} both give "Fire".
        var fire = LocalizedString.CreateString("Fire");
        _data.Affinities[AffinityID.Fire] = new(AffinityID.Fire, fire, "", "", "");
        _skill = new(false, ["a", "b"], fire, [], fire, "", [], [], [], [], false)
        {
            Power = 2,
            SkillEffects =
            [
                new(SkillEffectType.Damage) { Value = Constant(0.25), Affinity = AffinityID.Fire, Source = AffinityID.Target, Hero = 7 },
                new(SkillEffectType.Damage) { Value = new([new(ExprOp.POW), new(ExprOp.Mul), new(ExprOp.Constant) { Constant = 10 }]), Turns = Constant(2.5) },
                new(SkillEffectType.Damage) { Value = Constant(15), Turns = Constant(0), Count = Constant(0.005) },
            ],
        };
    }

    /// <summary>
    /// The power of 3 passed here feeds only the formulas, while {power} shows the skill's own 2.
    /// Effect 1 is written operator first, power times 10, so "{1} for {power}" gives "30 for 2".
    /// Percentages are multiplied by 100 and then abbreviated: 15 becomes 1500 and is shown as
    /// "1.5k%".
    /// </summary>
    [Theory]
    [InlineData("no places", "no places")]
    [InlineData("{0} of it", "0.25 of it")]
    [InlineData("{0:%}", "25%")]
    [InlineData("{0:%:more}", "25%")]
    [InlineData("{2:%}", "1.5k%")]
    [InlineData("{2.turns:%}", "0%")]
    [InlineData("{2.count:%}", "0.5%")]
    [InlineData("{1.turns:0}", "2")]
    [InlineData("{1.turns:roman}", "II")]
    [InlineData("{2:ROMAN}", "XV")]
    [InlineData("{2.turns:roman}", "Nulla")]
    [InlineData("{0:0.0}", "0.3")]
    [InlineData("{1} for {power}", "30 for 2")]
    [InlineData("{0.affinity}, {0.source}, {0.hero}", "Fire, Target, 7")]
    [InlineData("{skillEffects[0].value}, {types[1]}, {display}", "0.25, b, Fire")]
    [InlineData(@"{\power}", "{power}")]
    public void A_skill_description_contains_the_skills_values(string text, string filled) => Assert.Equal(filled, Text(text, power: 3));

    /// <summary>
    /// With OwnPower the formula uses the skill's Power: 2 times 10 is 20.
    /// </summary>
    [Fact]
    public void The_skills_own_power_is_the_default() => Assert.Equal("20", Text("{1}", SkillTexts.OwnPower));

    [Fact]
    public void Unknown_placeholders_are_kept_and_logged()
    {
        // An index past the last effect, such as {9}, stays in the text just like an unknown name,
        // and the valid {0} between them is still filled.
        Assert.Equal("{xyz} 0.25 {9}", Text("{xyz} {0} {9}"));
        Assert.Contains(Lines, line => line.Contains("Unknown skill format field:xyz"));
    }

    [Fact]
    public void Developers_see_the_results_of_formulas()
    {
        World.Service<StoredSettings>().Set("highlightFormatSymbols", 1);
        Assert.Equal("x <u><color=#ff00ff>0.25</color></u>", Text("x {0}"));
    }

    [Fact]
    public void The_text_of_a_hit_contains_the_damage_and_the_attacker()
    {
        // The plus sign abbreviates 12345 to 12.3k, and the width of 8 pads the six characters of
        // "12,345" with two spaces.
        var format = new FlyoffFormat { FormatString = LocalizedString.CreateString("{damage:+}! {heroaffinity} {skill} {damage}{damage,8:N0}") };
        format.Setup(_data, "hit");
        Assert.Equal("12.3k! Fire Ember 12345  12,345", format.Format(12_345, AffinityID.Fire, "Ember"));
    }

    private string Text(string text, double power = 0) => new SkillTexts(_data, _skill).GetFormattedString(text, power);

    private static Expression Constant(double value) => new([new(ExprOp.Constant) { Constant = value }]);
}
