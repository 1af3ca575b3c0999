using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class BattleVarsTextTests : SkillBattle
{
    [Fact]
    public void A_variable_is_shown_in_the_players_language_once_a_skill_has_used_it()
    {
        Data.ExpressionVars["omens"] = new("omens", ExprVarType.Battle) { DefaultValueExpression = new(2.5) };
        Begin();
        var key = Util.MD5HexDigest("Omens {omens}");
        LocalizationManager.Instance.Data = new("English", new() { [key] = LocalizedString.Create(key, "Signs: {omens}") });
        var label = new SceneObject("text", World.PersistentScene.Root, layout: true).Add(new Label { Text = "Omens {omens}" });
        var text = label.Object.Add(new BattleVarsText());
        text.Update();
        Assert.Equal("Signs: ", label.Text);
        Battle.GetVar("omens");
        text.Update();
        Assert.Equal("Signs: 2.5", label.Text);
    }
}
