using System.Text.RegularExpressions;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Computes symbols for the view beside it from other symbols, the configuration (Config) and the profile (Player).
/// The result is a text, so a false flag has to be "".
/// </summary>
public sealed partial class TemplateAssetExpression : Component, ITemplateExtension
{
    /// <summary>Runs first: a script with functions that the expressions share. May contain a symbol.</summary>
    [Set] public string JsInit { get; set; } = "";

    [Set] public bool HookConfig { get; set; }
    [Set] public bool HookProfile { get; set; } = true;
    [Set] public List<TemplateExpression> Expressions { get; set; } = [];

    public void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var expression in Expressions) addImplicit(TemplateSymbolType.Dynamic, expression.Key);
    }

    public void DependentSymbols(Action<TemplateSymbolType, string> addSymbol)
    {
        foreach (var expression in Expressions)
            foreach (Match symbol in References().Matches(expression.Expression)) addSymbol(TemplateSymbolType.Dynamic, symbol.Groups["variable"].Value);
    }

    public void DeliverImplicits(TemplateSymbols replacements)
    {
        var engine = new ScriptEngine();
        engine.SetConsole(text => World.Log.Info(text));
        RunInit(engine, replacements);
        if (HookConfig) engine.SetView("Config", ConfigManager.Data);
        if (HookProfile) engine.SetView("Player", ProfileManager.Player);
        foreach (var name in replacements.Names)
            if (replacements[name] is not FuncStringProvider and var text) engine.Set(ConvertKey(name), text);

        var keys = Expressions.Select(static expression => ConvertKey(expression.Key)).ToHashSet();
        foreach (var expression in Expressions) Define(expression, engine, keys, replacements);
    }

    /// <summary>Converts a symbol to a valid identifier: "guild.display" becomes guild_display.</summary>
    public static string ConvertKey(string unsafekey) => unsafekey.Replace('.', '_').Replace('-', '_').ToLowerInvariant();

    /// <summary>Converts references to other expressions to function calls.</summary>
    public static string ConvertExpr(string unsafeexpr, IReadOnlySet<string> exprKeys) => References().Replace(unsafeexpr, reference =>
        ConvertKey(reference.Groups["variable"].Value) is var name && exprKeys.Contains(name) ? $"{name}()" : name);

    [GeneratedRegex(@"\{(?<variable>[^}]+)\}(\s*\(\))?")]
    private static partial Regex References();

    private void RunInit(ScriptEngine engine, TemplateSymbols replacements)
    {
        var script = JsInit.Trim();
        if (TemplateUtilities.AttributeIsSymbol(script) && replacements.Read(script[1..^1], isString: false) is { } text) script = text;
        if (script == "") return;
        try { engine.Run(script); }
        catch (Exception error) { World.Log.Error($"{Object.Path}: {script}\n{error.Message}"); }
    }

    private void Define(TemplateExpression expression, ScriptEngine engine, IReadOnlySet<string> keys, TemplateSymbols replacements)
    {
        void Complain(Exception error) => World.Log.Error($"{Object.Path}: {expression.Key}:{expression.Expression}\n{error.Message}");

        Func<string> compute;
        try { compute = engine.Compile(ConvertKey(expression.Key), ConvertExpr(expression.Expression, keys)); }
        catch (Exception error)
        {
            Complain(error);
            return;
        }
        replacements[expression.Key] = new FuncStringProvider(() =>
        {
            try { return compute(); }
            catch (Exception error)
            {
                Complain(error);
                return $"{{{expression.Key}}}";
            }
        });
    }
}
