using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;

namespace Vantorial.Schema.Generator;

/// <summary>
/// Writes the generated half of each record. It holds what differs between records; what they share stands in their
/// base class.
/// </summary>
internal sealed class SourceWriter(ThriftFile file, TypeIndex types)
{
    private const int NarrowFlags = 64;

    private readonly StringBuilder _text = new();

    public string Write()
    {
        Line("#nullable enable");
        Line("using System.Collections.Generic;");
        Line("using QV.Wire;");
        Line($"namespace {(file.Namespace.Length == 0 ? "QV" : file.Namespace)};");
        foreach (var definition in file.Enums) WriteEnum(definition);
        foreach (var definition in file.Structs) WriteRecord(definition);
        if (file.Constants.Count > 0) WriteConstants();
        return _text.ToString();
    }

    public static string WriteRegistry(TypeIndex types)
    {
        var text = new StringBuilder("#nullable enable\nnamespace QV.Wire;\npublic static partial class Records\n{\n");
        text.Append("    private static partial RecordShape[] FindRecords() =>\n    [\n");
        foreach (var name in types.Records) text.Append($"        global::{name}.StaticShape,\n");
        text.Append("    ];\n    private static partial System.Type[] FindEnums() =>\n    [\n");
        foreach (var name in types.Enums) text.Append($"        typeof(global::{name}),\n");
        return text.Append("    ];\n}\n").ToString();
    }

    private void WriteEnum(EnumDefinition definition)
    {
        Line($"public enum {definition.Name}");
        Line("{");
        foreach (var (name, value) in definition.Values) Line($"    {name} = {value},");
        Line("}");
    }

    private void WriteConstants()
    {
        Line($"public static partial class {ConstantsName}");
        Line("{");
        foreach (var constant in file.Constants)
        {
            var type = Resolve(constant.Type, constant.Line);
            var kind = type.IsReference && type.CSharp != "string" ? "static readonly" : "const";
            Line($"    public {kind} {type.CSharp} {constant.Name} = {Literal(constant.Value, type, constant.Line)};");
        }
        Line("}");
    }

    /// <summary>"Protocol_GuildConstants" for the namespace QV.Protocol.Guild.</summary>
    private string ConstantsName => string.Join("_", file.Namespace.Split('.').Skip(1)) + "Constants";

    private void WriteRecord(StructDefinition definition)
    {
        Check(definition);
        var fields = definition.Fields.Select(field => new Field(field, Resolve(field.Type, field.Line))).ToList();
        var optional = 0;
        var required = 0;
        foreach (var field in fields) field.Flag = field.Definition.Required ? required++ : optional++;
        var isValue = definition.Annotations.ContainsKey("value");
        var basis = optional > NarrowFlags ? "WideRecord" : "Record";

        Line($"public partial class {definition.Name} : {basis}{(isValue ? $", System.IEquatable<{definition.Name}>" : "")}");
        Line("{");
        WriteShape(definition, fields);
        WriteConstructors(definition, fields);
        if (definition.Kind == StructKind.Union) WriteChoice(fields);
        else foreach (var field in fields) WriteProperty(field);
        Line($"    public static {definition.Name} From(TProtocol protocol) {{ var it = new {definition.Name}(); it.Read(protocol); return it; }}");
        WriteRead(fields, required);
        WriteWrite(definition, fields);
        WriteAccess(fields);
        if (isValue) WriteEquality(definition, fields);
        Line("}");
    }

    private void Check(StructDefinition definition)
    {
        var ids = new HashSet<int>();
        var names = new HashSet<string>();
        foreach (var field in definition.Fields)
        {
            if (!ids.Add(field.Id)) Problem(field.Line, $"{definition.Name} has two fields with the id {field.Id}");
            if (!names.Add(field.Member)) Problem(field.Line, $"{definition.Name} has two members {field.Member}");
            if (field.Member == definition.Name)
                Problem(field.Line, $"the member {field.Member} can't be named like its record; give it a name with (member = \"…\")");
        }
    }

    private void WriteShape(StructDefinition definition, List<Field> fields)
    {
        var wireName = definition.Annotations.TryGetValue("name", out var name) ? name : definition.Name;
        Line($"    public static readonly RecordShape StaticShape = new({Quote(wireName)}, \"{file.Namespace}.{definition.Name}\", static () => new {definition.Name}(),");
        Line("    [");
        foreach (var field in fields)
        {
            var traits = field.Definition;
            var initial = traits.Default is { } value ? Quote(Describe(value)) : "null";
            Line($"        new({traits.Id}, {Quote(traits.Name)}, {Quote(traits.Member)}, {Quote(field.Type.Description)}, {Bool(traits.Required)}, {Bool(IsSecret(field))}, {initial}),");
        }
        Line("    ]);");
        Line("    public override RecordShape Shape => StaticShape;");
    }

    private void WriteConstructors(StructDefinition definition, List<Field> fields)
    {
        var raised = fields.Where(field => field.Definition is { Required: false, Default: not null } && !field.Definition.Annotations.ContainsKey("unset")).ToList();
        Line($"    public {definition.Name}()");
        Line("    {");
        foreach (var field in fields.Where(field => field.Definition.Default is not null))
            Line($"        {field.Backing} = {Literal(field.Definition.Default!, field.Type, field.Definition.Line)};");
        foreach (var field in raised) Line($"        Raise({field.Flag});");
        Line("    }");

        var required = fields.Where(field => field.Definition.Required).ToList();
        if (required.Count == 0) return;
        var arguments = string.Join(", ", required.Select(field => $"{field.Type.CSharp} {Argument(field.Definition.Name)}"));
        Line($"    public {definition.Name}({arguments}) : this()");
        Line("    {");
        foreach (var field in required) Line($"        this.{field.Definition.Member} = {Argument(field.Definition.Name)};");
        Line("    }");
    }

    private void WriteProperty(Field field)
    {
        var (definition, type) = (field.Definition, field.Type);
        if (definition.Required)
        {
            Line($"    public {type.CSharp} {definition.Member} {{ get; set; }}{(type.IsReference ? " = null!;" : "")}");
            return;
        }
        Line($"    private {type.CSharp}{type.Question} {field.Backing};");
        Line($"    public {type.CSharp}{type.Question} {definition.Member} {{ get => {field.Backing}; set {{ {field.Backing} = value; Raise({field.Flag}); }} }}");
        Line($"    public bool IsSet{definition.Member} => IsRaised({field.Flag});");
    }

    /// <summary>One place for all members: the last one set is there, though the flags of earlier ones stay up.</summary>
    private void WriteChoice(List<Field> fields)
    {
        Line("    private object? _choice;");
        foreach (var field in fields)
        {
            var (member, type) = (field.Definition.Member, field.Type.CSharp);
            if (!field.Type.IsReference || fields.Any(other => other != field && other.Type.CSharp == type))
                Problem(field.Definition.Line, $"the member {member} of a union needs a record type of its own");
            Line($"    public {type}? {member} {{ get => _choice as {type}; set {{ _choice = value; Raise({field.Flag}); }} }}");
            Line($"    public bool IsSet{member} => IsRaised({field.Flag});");
        }
    }

    private void WriteRead(List<Field> fields, int required)
    {
        Line($"    protected override int RequiredCount => {required};");
        if (fields.Count == 0) return;
        Line("    protected override int ReadField(TProtocol protocol, int id, TType type)");
        Line("    {");
        Line("        switch (id << 4 | (int)type)");
        Line("        {");
        foreach (var field in fields)
        {
            var key = $"{field.Definition.Id} << 4 | (int)TType.{field.Type.Wire}";
            Line($"            case {key}: {field.Definition.Member} = {field.Type.Read}; return {(field.Definition.Required ? field.Flag.ToString() : "Taken")};");
        }
        Line("            default: return Unknown;");
        Line("        }");
        Line("    }");
    }

    private void WriteWrite(StructDefinition definition, List<Field> fields)
    {
        if (fields.Count == 0) return;
        Line("    protected override void WriteFields(TProtocol protocol)");
        Line("    {");
        foreach (var field in fields.OrderBy(field => field.Definition.Id))
        {
            var (traits, type) = (field.Definition, field.Type);
            var value = traits.Required || definition.Kind == StructKind.Union ? traits.Member : field.Backing;
            if (traits.Required && type.IsReference) Line($"        if ({value} is null) throw Missing({Quote(traits.Member)});");
            var condition = traits.Required ? "" : type.IsReference ? $"if (IsRaised({field.Flag}) && {value} is not null) " : $"if (IsRaised({field.Flag})) ";
            Line($"        {condition}{{ protocol.WriteFieldBegin({Quote(traits.Name)}, TType.{type.Wire}, {traits.Id}); {(IsSecret(field) ? $"protocol.WriteSecret({value})" : type.Write(value))}; protocol.WriteFieldEnd(); }}");
        }
        Line("    }");
    }

    private void WriteAccess(List<Field> fields)
    {
        if (fields.Count == 0) return;
        Line("    protected override object? GetMember(int index) => index switch");
        Line("    {");
        for (var i = 0; i < fields.Count; i++) Line($"        {i} => {fields[i].Definition.Member},");
        Line("        _ => null,");
        Line("    };");
        Line("    protected override void SetMember(int index, object? value)");
        Line("    {");
        Line("        switch (index)");
        Line("        {");
        for (var i = 0; i < fields.Count; i++)
            Line($"            case {i}: {fields[i].Definition.Member} = ({fields[i].Type.CSharp}{(fields[i].Definition.Required ? "" : fields[i].Type.Question)})value!; break;");
        Line("        }");
        Line("    }");
        var optional = fields.Where(field => !field.Definition.Required).ToList();
        if (optional.Count == 0) return;
        Line($"    protected override int FlagOf(int index) => index switch {{ {string.Join(", ", optional.Select(field => $"{fields.IndexOf(field)} => {field.Flag}"))}, _ => -1 }};");
    }

    /// <summary>Records that serve as keys are equal when all that they hold is.</summary>
    private void WriteEquality(StructDefinition definition, List<Field> fields)
    {
        Line($"    public bool Equals({definition.Name}? other) => other is not null{string.Concat(fields.Select(field => $" && Equals({field.Definition.Member}, other.{field.Definition.Member})"))};");
        Line($"    public override bool Equals(object? other) => Equals(other as {definition.Name});");
        Line($"    public override int GetHashCode() {{ var hash = new System.HashCode(); {string.Concat(fields.Select(field => $"hash.Add({field.Definition.Member}); "))}return hash.ToHashCode(); }}");
    }

    // --- Types

    /// <param name="CSharp">The type's name in the generated source.</param>
    /// <param name="Wire">Its kind on the wire.</param>
    /// <param name="Read">The expression that reads one.</param>
    /// <param name="Write">From the value's expression to the statement that writes it.</param>
    private sealed record WireType(string CSharp, string Wire, string Description, bool IsReference, string Read, Func<string, string> Write)
    {
        public WireType[] Parts { get; init; } = [];
        public bool IsEnum { get; init; }
        public string Question => IsReference ? "?" : "";
        public string Reader => Read == "protocol.ReadString()" ? "static protocol => protocol.ReadString()" : $"static protocol => {Read}";
        public string Writer => $"static (protocol, value) => {Write("value")}";
    }

    private sealed record Field(FieldDefinition Definition, WireType Type)
    {
        public int Flag { get; set; }
        public string Backing => Definition.Required ? Definition.Member : $"_{char.ToLowerInvariant(Definition.Member[0])}{Definition.Member.Substring(1)}";
    }

    private WireType Resolve(ThriftType type, int line)
    {
        switch (type.Name)
        {
            case "bool": return Simple("bool", "Bool", "Bool", "bool");
            case "byte" or "i8": return Simple("sbyte", "Byte", "Byte", "byte");
            case "i16": return Simple("short", "I16", "I16", "i16");
            case "i32": return Simple("int", "I32", "I32", "i32");
            case "i64": return Simple("long", "I64", "I64", "i64");
            case "double": return Simple("double", "Double", "Double", "double");
            case "string": return Simple("string", "String", "String", "string", isReference: true);
            case "binary": return Simple("byte[]", "String", "Binary", "binary", isReference: true);
            case "list" or "set":
                var item = Resolve(type.Parts[0], line);
                var (kind, container) = type.Name == "list" ? ("List", "List") : ("Set", "HashSet");
                return new($"{container}<{item.CSharp}>", kind, $"{type.Name}<{item.Description}>", true,
                    $"protocol.Read{kind}(TType.{item.Wire}, {item.Reader})", value => $"protocol.Write{kind}(TType.{item.Wire}, {value}, {item.Writer})") { Parts = [item] };
            case "map":
                var (key, held) = (Resolve(type.Parts[0], line), Resolve(type.Parts[1], line));
                return new($"OrderedDictionary<{key.CSharp}, {held.CSharp}>", "Map", $"map<{key.Description},{held.Description}>", true,
                    $"protocol.ReadMap(TType.{key.Wire}, TType.{held.Wire}, {key.Reader}, {held.Reader})",
                    value => $"protocol.WriteMap(TType.{key.Wire}, TType.{held.Wire}, {value}, {key.Writer}, {held.Writer})") { Parts = [key, held] };
        }
        if (types.Find(file, type.Name) is not { } found)
        {
            Problem(line, $"there is no type {type.Name}; is its file included?");
            return Simple("int", "I32", "I32", type.Name);
        }
        var name = $"global::{found.FullName}";
        return found.Kind switch
        {
            TypeKind.Typedef => Resolve(found.Alias!, line),
            TypeKind.Enum => new(name, "I32", found.FullName, false, $"({name})protocol.ReadI32()", value => $"protocol.WriteI32((int){value})") { IsEnum = true },
            _ => new(name, "Struct", found.FullName, true, $"{name}.From(protocol)", value => $"{value}.Write(protocol)"),
        };
    }

    private static WireType Simple(string cSharp, string wire, string operation, string description, bool isReference = false) =>
        new(cSharp, wire, description, isReference, $"protocol.Read{operation}()", value => $"protocol.Write{operation}({value})");

    // --- Values

    private string Literal(ThriftValue value, WireType type, int line)
    {
        if (value.Items is { } items) return $"[{string.Join(", ", items.Select(item => Literal(item, type.Parts[0], line)))}]";
        if (value.Entries is { } entries)
            return $"new() {{ {string.Join(", ", entries.Select(entry => $"[{Literal(entry.Key, type.Parts[0], line)}] = {Literal(entry.Value, type.Parts[1], line)}"))} }}";
        if (type.CSharp == "string") return Quote(value.Text);
        if (type.IsEnum)
            return int.TryParse(value.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _)
                ? $"({type.CSharp})({value.Text})"
                : $"{type.CSharp}.{value.Text.Substring(value.Text.LastIndexOf('.') + 1)}";
        if (type.CSharp == "bool") return value.Text is "1" or "true" ? "true" : "false";
        if (type.IsReference) Problem(line, $"\"{value.Text}\" is no default for a {type.Description}");
        return value.Text;
    }

    private static string Describe(ThriftValue value) =>
        value.Items is { } items ? $"[{string.Join(", ", items.Select(Describe))}]"
        : value.Entries is { } entries ? $"{{{string.Join(", ", entries.Select(entry => $"{Describe(entry.Key)}: {Describe(entry.Value)}"))}}}"
        : value.Text;

    private static bool IsSecret(Field field) => field.Definition.Annotations.ContainsKey("secret");

    private static string Argument(string name) => $"@{name}";

    private static string Bool(bool value) => value ? "true" : "false";

    private static string Quote(string text) =>
        "\"" + text.Replace("\\", "\\\\").Replace("\"", "\\\"").Replace("\n", "\\n").Replace("\t", "\\t") + "\"";

    private void Problem(int line, string message) => file.Problems.Add(new(line, message));

    private void Line(string line) => _text.Append(line).Append('\n');
}
