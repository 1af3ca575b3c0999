/*
 * Tests two ways to fill named placeholders from a dictionary or an object's properties: Inject,
 * which applies formats, and Replace, which takes only the bare name. It also checks that a string
 * provider computes its text again on each read.
 */
using System.Globalization;

namespace QV.Tests.Core;

public class InjectionTests
{
    /// <summary>
    /// The names with a dot and an open parenthesis would misbehave as regular expressions, so they
    /// must match literally. The value of "display" looks like placeholders and must come out
    /// unchanged, since inserted text isn't searched again.
    /// </summary>
    private static readonly Dictionary<string, object?> Values = new()
    {
        ["level"] = 12, ["rb.level"] = 7, ["display"] = "{level:D999999999} {rb.level}", ["nobody"] = null, ["(odd"] = 1,
    };

    public InjectionTests() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    [Theory]
    [InlineData("Lv {level}, {level:D3}, {level}", "Lv 12, 012, 12")]
    [InlineData("{Level} {unknown} {level:}", "{Level} {unknown} {level:}")]
    [InlineData("{rb.level} {rbXlevel} {(odd}", "7 {rbXlevel} 1")]
    [InlineData("[{nobody}]", "[]")]
    [InlineData("{display}", "{level:D999999999} {rb.level}")]
    public void Placeholders_are_replaced_once_and_by_exact_name(string template, string text) =>
        Assert.Equal(text, template.Inject(Values));

    /// <summary>
    /// The inserted "{b}" stays, although "b" has a value too.
    /// </summary>
    [Fact]
    public void A_plain_replacement_ignores_formats() =>
        Assert.Equal("{b} {a:N0} {c}", "{a} {a:N0} {c}".Replace(new Dictionary<string, string> { ["a"] = "{b}", ["b"] = "2" }));

    [Fact]
    public void Values_can_be_the_properties_of_an_object()
    {
        var foe = new { Level = 12, Display = "Frog" };
        Assert.Equal("Lv 012 Frog {Age}", "Lv {Level:D3} {Display} {Age}".Inject(foe));
        Assert.Equal("Lv 12 Frog {Level:D3}", "Lv {Level} {Display} {Level:D3}".Replace(foe));
    }

    [Fact]
    public void A_provider_computes_its_text_on_each_read()
    {
        var count = 0;
        // The plain string converts implicitly to a provider with a fixed text.
        AbstractStringProvider counted = new FuncStringProvider(() => $"{++count}"), fixedOne = "stays";
        Assert.Equal("1 2 stays", $"{counted} {counted} {fixedOne}");
    }
}
