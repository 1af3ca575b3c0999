using System.Collections.Concurrent;
using Acornima.Ast;
using Jint;
using Jint.Native;
using Jint.Runtime;
using Vantorial.Engine;
using Engine = Jint.Engine;

namespace QV;

/// <summary>
/// Runs the scripts of one view. Scripts are untrusted: they only reach the objects passed to them, and are aborted
/// after a time limit.
/// </summary>
internal sealed class ScriptEngine
{
    // The limits for each run. The statement limit stops endless loops early; the time limit is for expensive single
    // statements.
    private const int StatementLimit = 50_000;
    private const long MaxMemory = 16 << 20;
    private const int MaxRecursion = 64;
    private const uint MaxArrayLength = 100_000;
    private const int MaxTextLength = 10_000;
    private static readonly TimeSpan MaxRunTime = TimeSpan.FromSeconds(0.5), LongestSearch = TimeSpan.FromSeconds(0.1);

    private readonly Engine _engine = new(static options =>
    {
        options.MaxStatements(StatementLimit).LimitMemory(MaxMemory).LimitRecursion(MaxRecursion).TimeoutInterval(MaxRunTime).DisableStringCompilation();
        options.Constraints.StackOverflowGuard = true;
        options.Constraints.MaxArraySize = MaxArrayLength;
        options.Constraints.RegexTimeout = LongestSearch;
    });

    public void Set(string name, string text) => _engine.SetValue(name, text);

    /// <summary>Passes a read-only object to the scripts.</summary>
    public void SetView(string name, object? value) => _engine.SetValue(name, ScriptView.Of(_engine, value));

    /// <summary>Provides the console object, which writes to the log.</summary>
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

    /// <summary>Defines a function without parameters.</summary>
    public Func<string> Compile(string name, string expression)
    {
        Run($"function {name}() {{ return ({expression}); }}");
        var function = _engine.GetValue(name);
        return () =>
        {
            var result = _engine.Invoke(function);
            // A single call can create a huge text before the memory limit is checked.
            return result is JsString { Length: > MaxTextLength }
                ? throw new InvalidOperationException("the text is too long")
                : TypeConverter.ToString(result);
        };
    }

    /// <summary>Caches parsed scripts, since views are set up repeatedly.</summary>
    private sealed class ParsedScripts
    {
        private readonly ConcurrentDictionary<string, Prepared<Script>> _scripts = [];

        public Prepared<Script> Get(string script) => _scripts.GetOrAdd(script, static script => Engine.PrepareScript(script));
    }
}
