using System.Collections.Concurrent;
using Acornima.Ast;
using Jint;
using Jint.Native;
using Jint.Runtime;
using Vantorial.Engine;
using Engine = Jint.Engine;

namespace QV;

/// <summary>
/// Runs the scripts of one view. They come from outside: they reach nothing but what they are given, and end when they take
/// too long.
/// </summary>
internal sealed class ScriptEngine
{
    // For each run. The statements end an endless loop long before the time does, which is for a few expensive ones.
    private const int MostStatements = 50_000;
    private const long MostMemory = 16 << 20;
    private const int DeepestRecursion = 64;
    private const uint LongestArray = 100_000;
    private const int LongestText = 10_000;
    private static readonly TimeSpan LongestRun = TimeSpan.FromSeconds(0.5), LongestSearch = TimeSpan.FromSeconds(0.1);

    private readonly Engine _engine = new(static options =>
    {
        options.MaxStatements(MostStatements).LimitMemory(MostMemory).LimitRecursion(DeepestRecursion).TimeoutInterval(LongestRun).DisableStringCompilation();
        options.Constraints.StackOverflowGuard = true;
        options.Constraints.MaxArraySize = LongestArray;
        options.Constraints.RegexTimeout = LongestSearch;
    });

    public void Set(string name, string text) => _engine.SetValue(name, text);

    /// <summary>A part of the game, to look at.</summary>
    public void SetView(string name, object? value) => _engine.SetValue(name, ScriptView.Of(_engine, value));

    /// <summary>Gives scripts a way to write to the log.</summary>
    public void SetConsole(Action<string> log)
    {
        var console = new JsObject(_engine);
        console.Set("log", new Jint.Runtime.Interop.ClrFunction(_engine, "log", (_, arguments) =>
        {
            log(string.Join(' ', arguments.Select(TypeConverter.ToString)));
            return JsValue.Undefined;
        }));
        _engine.SetValue("console", console);
    }

    public void Run(string script) => _engine.Execute(World.Current.Service<ParsedScripts>().Get(script));

    /// <summary>Defines a function without arguments.</summary>
    public Func<string> Compile(string name, string expression)
    {
        Run($"function {name}() {{ return ({expression}); }}");
        var function = _engine.GetValue(name);
        return () =>
        {
            var result = _engine.Invoke(function);
            // One call can make a text as long as a library, before anybody looks at the memory.
            return result is JsString { Length: > LongestText } ? throw new InvalidOperationException("the text is too long") : TypeConverter.ToString(result);
        };
    }

    /// <summary>Views are set up again and again; their scripts are read once.</summary>
    private sealed class ParsedScripts
    {
        private readonly ConcurrentDictionary<string, Prepared<Script>> _scripts = [];

        public Prepared<Script> Get(string script) => _scripts.GetOrAdd(script, static script => Engine.PrepareScript(script));
    }
}
