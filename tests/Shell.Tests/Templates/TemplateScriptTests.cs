using System.Diagnostics;

namespace QV.Tests.Templates;

public sealed class TemplateScriptTests : TemplateTest
{
    /// <summary>Contains code with braces, which in an expression would be read as symbols.</summary>
    private const string Functions = """
        function spin() { while (true) { } }
        function deepen() { return deepen() + 1; }
        function hoard() { const all = []; for (;;) all.push('x'.repeat(100000) + all.length); }
        function redefine(it, name) { Object.defineProperty(it, name, { value: 50 }); return it[name]; }
        """;

    private TemplateAssetExpression Scripts(params (string Key, string Expression)[] expressions) => View.Object.Add(new TemplateAssetExpression
    {
        HookConfig = true,
        JsInit = Functions,
        Expressions = [.. expressions.Select(expression => new TemplateExpression { Key = expression.Key, Expression = expression.Expression })],
    });

    [Theory]
    [InlineData("{price} + {old.price}", "3050")]
    [InlineData("Number({price}) + Number({old.price} ())", "80")]
    [InlineData("{double}", "60")]
    [InlineData("{price} > 20 ? 'YES' : ''", "YES")]
    [InlineData("undefined", "undefined")]
    [InlineData("Player.BasicInfo.Display + Player.Stats.Level", "Juniper3")]
    [InlineData("Player.Currencies.xp.Amount === 0", "true")]
    [InlineData("Player.Currencies.xp < 1 ? 5 - Player.Currencies.xp : ''", "5")]
    [InlineData("Config.Templates.sale.map(word => word.SymbolId).join('+')", "price+old.price")]
    [InlineData("Config.Templates['sale'].length", "2")]
    [InlineData("'sale' in Config.Templates && !('lost' in Config.Templates)", "true")]
    [InlineData("Object.keys(Config.Templates)", "sale")]
    [InlineData("Player.Friends", "null")]
    [InlineData("Player.Nonsense", "undefined")]
    [InlineData("Player.InGuild", "false")]
    [InlineData("Player.maxFriends", "0")]
    [InlineData("Player.BasicInfo.quorvikUserAuthToken", "undefined")]
    public void A_script_can_read_other_symbols_the_configuration_and_the_player(string expression, string result)
    {
        Words("sale", "price=30; old.price=50");
        Scripts(("Double", "{price} * 2"), ("result", expression));
        Setup("sale");
        Assert.Equal(result, View.Value("{result}"));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("(Player.Stats.Level = 50, Player.Stats.Level)")]
    [InlineData("(Player.Stats = null, Player.Stats.Level)")]
    [InlineData("(delete Player.Stats, Player.Stats.Level)")]
    [InlineData("redefine(Player.Stats, 'Level')")]
    public void A_script_cannot_modify_the_game(string expression)
    {
        Scripts(("result", expression));
        Setup();
        Assert.True(View.Value("{result}") is "3" or "{result}");
        Assert.Equal(3, ProfileManager.Player.Stats!.Level);
    }

    [Theory]
    [InlineData("spin()")]
    [InlineData("deepen()")]
    [InlineData("'x'.repeat(20000)")]
    [InlineData("hoard()")]
    [InlineData("/^(a+)+$/.test('a'.repeat(40) + 'b')")]
    [InlineData("eval('1')")]
    [InlineData("Player.GetType().Assembly")]
    [InlineData("System.IO.File.ReadAllText('/etc/passwd')")]
    [InlineData("nobody")]
    public void A_script_that_exceeds_its_limits_is_aborted_and_only_its_symbol_is_missing(string expression)
    {
        Scripts(("bad", expression), ("good", "1 + 1"));
        Setup();
        var watch = Stopwatch.StartNew();
        Assert.Equal("{bad}", View.Value("{bad}"));
        Assert.True(watch.Elapsed.TotalSeconds < 30, $"it took {watch.Elapsed}");
        Assert.Contains("bad:", Assert.Single(Errors));
        Assert.Equal("2", View.Value("{good}"));
    }

    [Fact]
    public void An_invalid_script_does_not_change_the_symbol()
    {
        Words("sale", "price=30; init=function twice(x) { return 2 * x }");
        var scripts = Scripts(("price", "30 +"), ("sum", "{price} + 5"), ("eight", "twice(4)"));
        scripts.JsInit = "{init}";
        Setup("sale");
        Assert.Equal(("30", "{sum}", "8"), (View.Value("{price}"), View.Value("{sum}"), View.Value("{eight}")));
        Assert.Contains("price:30 +", Errors[0]);
        scripts.JsInit = "this is no script";
        Setup();
        Assert.Contains("this is no script", Errors[2]);
    }

    [Fact]
    public void Script_output_is_logged_and_access_to_the_player_can_be_disabled()
    {
        var scripts = Scripts(("note", "(console.log('hello', 5), 'done')"), ("name", "Player.BasicInfo.Display"));
        scripts.HookProfile = false;
        Setup();
        Assert.Equal(("done", "{name}"), (View.Value("{note}"), View.Value("{name}")));
        Assert.Contains("Info: hello 5", Lines);
    }
}
