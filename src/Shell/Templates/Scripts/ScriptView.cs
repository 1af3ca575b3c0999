using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using Jint;
using Jint.Native;
using Jint.Native.Object;
using Jint.Runtime;
using Jint.Runtime.Descriptors;
using Jint.Runtime.Interop;
using QV.Config;
using QV.Wire;

namespace QV;

/// <summary>
/// A read-only view of game data for scripts: records by member names (stored or computed), maps by keys, lists by
/// indexes. Methods can't be called. A balance converts to its number.
/// </summary>
internal abstract class ScriptView(Engine engine) : ObjectInstance(engine)
{
    /// <summary>JavaScript calls this method to convert an object to a number.</summary>
    private const string NumberName = "valueOf";

    protected abstract IEnumerable<string> Names { get; }

    protected abstract bool TryFind(string name, out object? value);

    public static JsValue Of(Engine engine, object? value) => value switch
    {
        null => JsValue.Null,
        string text => new JsString(text),
        LocalizedString text => new JsString(text.LocalizedValue ?? ""),
        bool truth => truth ? JsBoolean.True : JsBoolean.False,
        Enum word => new JsString(word.ToString()),
        IConvertible number => new JsNumber(number.ToDouble(CultureInfo.InvariantCulture)),
        Record record => new RecordView(engine, record),
        Func<long> call => new ClrFunction(engine, NumberName, (_, _) => new JsNumber(call())),
        IDictionary map => new MapView(engine, map),
        IList list => new ListView(engine, list),
        IEnumerable items => new ListView(engine, items.Cast<object>().ToList()),
        _ => JsValue.Undefined,
    };

    public sealed override PropertyDescriptor GetOwnProperty(JsValue property) =>
        property.IsString() && TryFind(property.AsString(), out var value)
            ? new PropertyDescriptor(Of(Engine, value), PropertyFlag.Enumerable | PropertyFlag.Configurable)
            : PropertyDescriptor.Undefined;

    public sealed override List<JsValue> GetOwnPropertyKeys(Types types = Types.Empty | Types.String | Types.Symbol) =>
        types.HasFlag(Types.String) ? [.. Names.Select(static name => (JsValue)new JsString(name))] : [];

    public sealed override bool Set(JsValue property, JsValue value, JsValue receiver) => false;
    public sealed override bool DefineOwnProperty(JsValue property, PropertyDescriptor desc) => false;
    public sealed override bool Delete(JsValue property) => false;

    private sealed class RecordView(Engine engine, Record record) : ScriptView(engine)
    {
        private static readonly ConcurrentDictionary<(Type, string), PropertyInfo?> ComputedMembers = [];

        protected override IEnumerable<string> Names => record.Shape.Fields.Select(static member => member.Member);

        protected override bool TryFind(string name, out object? value)
        {
            if (name == NumberName && record is Profile.Currency balance)
            {
                value = (Func<long>)balance.ValueOf;
                return true;
            }
            if (record.Shape.IndexOf(name) < 0) return TryCompute(name, out value);
            if (!record.TryGet(name, out value)) return false;
            if (record.Shape.Fields[record.Shape.IndexOf(name)].Secret) value = FieldShape.Mask;
            return true;
        }

        /// <summary>Reads a computed member such as <c>Player.InGuild</c>. Its first letter may be small, as in <c>Player.rankDisplay</c>.</summary>
        private bool TryCompute(string name, out object? value)
        {
            var member = ComputedMembers.GetOrAdd((record.GetType(), name), FindComputed);
            value = member?.GetValue(record);
            return member is not null;
        }

        private PropertyInfo? FindComputed((Type Type, string Name) key)
        {
            var name = key.Name.Length == 0 ? "" : char.ToUpperInvariant(key.Name[0]) + key.Name[1..];
            // Stored members have to be found by their exact names, since some are secret.
            return record.Shape.IndexOf(name) < 0
                && key.Type.GetProperty(name, BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly) is { CanRead: true } found
                && found.GetIndexParameters().Length == 0 ? found : null;
        }
    }

    private sealed class MapView(Engine engine, IDictionary map) : ScriptView(engine)
    {
        protected override IEnumerable<string> Names => map.Keys.Cast<object>().Select(static key => $"{key}");

        protected override bool TryFind(string name, out object? value)
        {
            object? key = map.Contains(name) ? name : int.TryParse(name, CultureInfo.InvariantCulture, out var number) && map.Contains(number) ? number : null;
            value = key is null ? null : map[key];
            return key is not null;
        }
    }

    private sealed class ListView : ScriptView
    {
        private const string LengthName = "length";

        private readonly IList _list;

        public ListView(Engine engine, IList list) : base(engine)
        {
            _list = list;
            // Provides the array methods, such as filter and map.
            Prototype = engine.Intrinsics.Array.PrototypeObject;
        }

        protected override IEnumerable<string> Names => Enumerable.Range(0, _list.Count).Select(static at => at.ToString(CultureInfo.InvariantCulture));

        protected override bool TryFind(string name, out object? value)
        {
            var isThere = int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var at) && at < _list.Count;
            value = name == LengthName ? _list.Count : isThere ? _list[at] : null;
            return isThere || name == LengthName;
        }
    }
}
