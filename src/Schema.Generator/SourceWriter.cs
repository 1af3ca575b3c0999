using System.Globalization;
using System.Text;

namespace Vantorial.Schema.Generator;

/// <summary>Writes the generated part of each record. Common behaviour is in the base class.</summary>
internal sealed class SourceWriter(ThriftFile file, TypeIndex types)
{
    /// <summary>The maximum numbers of fields, limited by the size of the flags.</summary>
    private const int MaxOptional = 128, MaxRequired = 192;

    /// <summary>The maximum number of flags in one field of the class.</summary>
    private const int MaxFlags = 64;

    /// <summary>The supported annotations of records and fields.</summary>
    private static readonly string[] RecordAnnotations = ["value", "path", "response"], FieldAnnotations = ["member", "secret"];

    private readonly StringBuilder _text = new();

    /// <summary>Errors from parsing the file, and errors found with the knowledge of all other files.</summary>
    public List<Problem> Problems { get; } = [.. file.Problems];

    public string Write()
    {
        Line("#nullable enable");
        // Required members are null until they are set; reading and writing report missing ones.
        Line("#pragma warning disable CS8618");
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
        foreach (var same in definition.Values.GroupBy(static value => value.Value).Where(static same => same.Count() > 1))
        {
            var names = string.Join(" and ", same.Select(static value => value.Name));
            Problem(definition.Line, $"{definition.Name} has values with the same number {same.Key}: {names}");
        }
        Document(definition.Line);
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

    /// <summary>Returns the class name of the constants, such as "Protocol_GuildConstants" for the namespace QV.Protocol.Guild.</summary>
    private string ConstantsName => string.Join("_", file.Namespace.Split('.').Skip(1)) + "Constants";

    private void WriteRecord(StructDefinition definition)
    {
        var fields = definition.Fields.Select(field => new Field(field, Resolve(field.Type, field.Line))).ToList();
        var (required, optional) = (0, 0);
        foreach (var field in fields) field.Number = field.Definition.Required ? required++ : optional++;
        var flags = FlagsFor(optional);
        foreach (var field in fields) (field.Flags, field.Flag) = ($"_raised{field.Number / MaxFlags}", $"{flags.One} << {field.Number % MaxFlags}");
        Check(definition, required, optional);

        var isValue = definition.Annotations.ContainsKey("value");
        var response = ResponseTo(definition);
        Document(definition.Line);
        Line($"public partial class {definition.Name} : Record{(isValue ? $", System.IEquatable<{definition.Name}>" : "")}"
            + $"{(response is null ? "" : $", IRequest<{response}>")}");
        Line("{");
        if (response is not null) Line($"    string IRequest.Path => {PathOf(definition)};");
        WriteShape(definition, fields, required);
        for (var word = 0; word * MaxFlags < optional; word++) Line($"    private {flags.Type} _raised{word};");
        WriteConstructors(definition, fields);
        if (definition.Kind == StructKind.Union) WriteChoice(fields);
        else foreach (var field in fields) WriteProperty(field);
        if (fields.Count > 0)
        {
            WriteRead(definition, fields);
            WriteWrite(definition, fields);
            WriteAccess(fields);
        }
        if (isValue) WriteEquality(definition, fields);
        Line("}");
    }

    /// <summary>Returns the response type of a request, or null for all other records.</summary>
    private string? ResponseTo(StructDefinition definition)
    {
        const string ending = "Request";
        var annotations = definition.Annotations;
        if (!annotations.ContainsKey("path"))
        {
            if (annotations.ContainsKey("response")) Problem(definition.Line, $"{definition.Name} has a response but no path");
            return null;
        }
        if (!annotations.TryGetValue("response", out var name))
            name = definition.Name.EndsWith(ending, System.StringComparison.Ordinal)
                ? definition.Name.Substring(0, definition.Name.Length - ending.Length) + "Response"
                : "";
        if (types.Find(file, name) is { Kind: TypeKind.Record } found) return $"global::{found.FullName}";
        Problem(definition.Line, $"there is no response {name} to {definition.Name}; name it with (response = \"…\")");
        return null;
    }

    /// <summary>The annotation contains the path or the name of a constant in the same file.</summary>
    private string PathOf(StructDefinition definition)
    {
        var path = definition.Annotations["path"];
        if (path.Contains("/")) return Quote(path);
        if (!file.Constants.Any(constant => constant.Name == path))
            Problem(definition.Line, $"there is no constant {path} in this file, and a path has a slash");
        return $"{ConstantsName}.{path}";
    }

    /// <summary>
    /// Returns the smallest integer type with enough flags, and its literal for 1. Larger records have several fields with flags: classes
    /// with a field of 128 bits can't be compiled ahead of time, and neither can any method that uses them.
    /// </summary>
    private static (string Type, string One) FlagsFor(int optional) => optional <= 8 ? ("byte", "1") : optional <= 32 ? ("uint", "1u") : ("ulong", "1ul");

    private void Check(StructDefinition definition, int required, int optional)
    {
        if (required > MaxRequired || optional > MaxOptional)
            Problem(definition.Line,
                $"{definition.Name} has more than {MaxRequired} required or {MaxOptional} optional fields; give some of them a record of their own");
        CheckAnnotations(definition.Annotations, RecordAnnotations, definition.Line);
        var ids = new Dictionary<int, string>();
        var names = new HashSet<string>();
        foreach (var field in definition.Fields)
        {
            CheckAnnotations(field.Annotations, FieldAnnotations, field.Line);
            if (ids.TryGetValue(field.Id, out var other))
            {
                var free = definition.Fields.Max(static field => field.Id) + 1;
                Problem(field.Line, $"{definition.Name} has two fields with the id {field.Id}: {other} and {field.Name}; the next free id is {free}");
            }
            else ids.Add(field.Id, field.Name);
            if (!names.Add(field.Member)) Problem(field.Line, $"{definition.Name} has two members {field.Member}");
            if (field.Member == definition.Name)
                Problem(field.Line, $"the member {field.Member} can't be named like its record; give it a name with (member = \"…\")");
        }
    }

    private void CheckAnnotations(Dictionary<string, string> annotations, string[] known, int line)
    {
        foreach (var name in annotations.Keys.Except(known)) Problem(line, $"({name}) means nothing here; there are {string.Join(", ", known)}");
    }

    private void WriteShape(StructDefinition definition, List<Field> fields, int required)
    {
        var lines = new StringBuilder();
        foreach (var field in fields)
        {
            var traits = field.Definition;
            lines.Append($"{traits.Id} {(traits.Required ? "required" : "optional")} {field.Type.Wire} {field.Type.Description} {traits.Name} {traits.Member}");
            if (IsSecret(field)) lines.Append(" secret");
            if (traits.Default is { } value) lines.Append($" = {Describe(value).Replace('\n', ' ')}");
            lines.Append('\n');
        }
        Line($"    public static readonly RecordShape<{definition.Name}> StaticShape = new({Quote(definition.Name)}, \"{file.Namespace}.{definition.Name}\", "
            + $"{required}, {Quote(lines.ToString())}, static () => new());");
        Line("    public override RecordShape Shape => StaticShape;");
    }

    private void WriteConstructors(StructDefinition definition, List<Field> fields)
    {
        Line($"    public {definition.Name}()");
        Line("    {");
        foreach (var field in fields)
        {
            if (field.Definition.Default is not { } value) continue;
            Line($"        {field.Backing} = {Literal(value, field.Type, field.Definition.Line)};");
            if (!field.Definition.Required) Line($"        {field.Raise}");
        }
        Line("    }");

        var required = fields.Where(field => field.Definition.Required).ToList();
        if (required.Count == 0) return;
        var arguments = string.Join(", ", required.Select(field => $"{field.Type.CSharp} {Argument(field.Definition.Name)}"));
        Line($"    public {definition.Name}({arguments}) : this()");
        Line("    {");
        foreach (var field in required) Line($"        {field.Backing} = {Argument(field.Definition.Name)};");
        Line("    }");
    }

    private void WriteProperty(Field field)
    {
        var (definition, type) = (field.Definition, field.Type);
        if (definition.Required)
        {
            Line($"    private {type.CSharp} {field.Backing};");
            Document(definition.Line);
            Line($"    public {type.CSharp} {definition.Member} {{ get => {field.Backing}; set => {field.Backing} = value; }}");
            return;
        }
        Line($"    private {type.CSharp}{type.Question} {field.Backing};");
        Document(definition.Line);
        Line($"    public {type.CSharp}{type.Question} {definition.Member} {{ get => {field.Backing}; set {{ {field.Backing} = value; {field.Raise} }} }}");
        Line($"    public bool IsSet{definition.Member} => {field.IsRaised};");
    }

    /// <summary>
    /// Unions store all members in one field. Only the last one that was set is present, even if the flags of earlier
    /// ones are still set.
    /// </summary>
    private void WriteChoice(List<Field> fields)
    {
        Line("    private object? _choice;");
        foreach (var field in fields)
        {
            var (member, type) = (field.Definition.Member, field.Type.CSharp);
            if (!field.Type.IsReference || fields.Any(other => other != field && other.Type.CSharp == type))
                Problem(field.Definition.Line, $"the member {member} of a union needs a record type of its own");
            Line($"    public {type}? {member} {{ get => _choice as {type}; set {{ _choice = value; {field.Raise} }} }}");
            Line($"    public bool IsSet{member} => {field.IsRaised};");
        }
    }

    private void WriteRead(StructDefinition definition, List<Field> fields)
    {
        Line("    protected override int ReadField(TProtocol protocol, int id, TType type)");
        Line("    {");
        Line("        switch (id)");
        Line("        {");
        foreach (var field in fields)
        {
            var place = definition.Kind == StructKind.Union ? "_choice" : field.Backing;
            Line($"            case {field.Definition.Id} when type == TType.{field.Type.Wire}: {place} = {field.Type.Read}; "
                + $"{(field.Definition.Required ? $"return {field.Number};" : $"{field.Raise} return Taken;")}");
        }
        Line("            default: return Unknown;");
        Line("        }");
        Line("    }");
    }

    private void WriteWrite(StructDefinition definition, List<Field> fields)
    {
        Line("    protected override void WriteFields(TProtocol protocol)");
        Line("    {");
        foreach (var field in fields.OrderBy(field => field.Definition.Id))
        {
            var (traits, type) = (field.Definition, field.Type);
            var value = definition.Kind == StructKind.Union ? traits.Member : field.Backing;
            var condition = traits.Required ? "" : type.IsReference ? $"if ({field.IsRaised} && {value} is not null) " : $"if ({field.IsRaised}) ";
            if (traits.Required && type.IsReference) value += $" ?? throw Missing({Quote(traits.Member)})";
            Line($"        {condition}protocol.Write{(IsSecret(field) ? "Secret" : type.Wire == "Struct" ? "Record" : "")}Field({Quote(traits.Name)}, "
                + $"{traits.Id}, {type.Write(value)});");
        }
        Line("    }");
    }

    private void WriteAccess(List<Field> fields)
    {
        Line("    protected override object? GetMember(int index) => index switch");
        Line("    {");
        for (var i = 0; i < fields.Count; i++) Line($"        {i} => {fields[i].Definition.Member},");
        // The cast makes object the common type. Otherwise, records with a conversion to string would be converted.
        Line("        _ => (object?)null,");
        Line("    };");
        Line("    protected override void SetMember(int index, object? value)");
        Line("    {");
        Line("        switch (index)");
        Line("        {");
        for (var i = 0; i < fields.Count; i++)
            Line($"            case {i}: {fields[i].Definition.Member} = ({fields[i].Type.CSharp}"
                + $"{(fields[i].Definition.Required ? "" : fields[i].Type.Question)})value!; break;");
        Line("        }");
        Line("    }");
        var optional = fields.Where(field => !field.Definition.Required).ToList();
        if (optional.Count > 0)
            Line($"    protected override bool IsRaised(int index) => index switch {{ "
                + $"{string.Concat(optional.Select(field => $"{fields.IndexOf(field)} => {field.IsRaised}, "))}_ => true }};");
    }

    /// <summary>Records that are used as keys are compared by value.</summary>
    private void WriteEquality(StructDefinition definition, List<Field> fields)
    {
        Line($"    public bool Equals({definition.Name}? other) => other is not null"
            + $"{string.Concat(fields.Select(field => $" && Equals({field.Definition.Member}, other.{field.Definition.Member})"))};");
        Line($"    public override bool Equals(object? other) => Equals(other as {definition.Name});");
        Line($"    public override int GetHashCode() {{ var hash = new System.HashCode(); "
            + $"{string.Concat(fields.Select(field => $"hash.Add({field.Definition.Member}); "))}return hash.ToHashCode(); }}");
    }

    // --- Types

    /// <param name="CSharp">The type's name in the generated source.</param>
    /// <param name="Wire">The type on the wire.</param>
    /// <param name="Description">The type in schema notation, with full names.</param>
    /// <param name="Kind">The expression for the <c>Kind</c> that collections use to read and write items.</param>
    /// <param name="Read">The expression that reads a value.</param>
    /// <param name="Write">Converts the expression of a value to the arguments that write it as a field.</param>
    private sealed record WireType(string CSharp, string Wire, string Description, bool IsReference, string Kind, string Read, Func<string, string> Write)
    {
        public WireType[] Parts { get; init; } = [];
        public bool IsEnum { get; init; }

        /// <summary>Whether values are compared by content.</summary>
        public bool IsValue { get; init; }

        public string Question => IsReference ? "?" : "";
    }

    private sealed record Field(FieldDefinition Definition, WireType Type)
    {
        /// <summary>The index among the required or among the optional fields.</summary>
        public int Number { get; set; }

        /// <summary>The name of the field with the flag.</summary>
        public string Flags { get; set; } = "";

        public string Flag { get; set; } = "";
        public string Raise => $"{Flags} |= {Flag};";
        public string IsRaised => $"({Flags} & {Flag}) != 0";

        public string Backing => $"_{char.ToLowerInvariant(Definition.Member[0])}{Definition.Member.Substring(1)}";
    }

    private WireType Resolve(ThriftType type, int line)
    {
        switch (type.Name)
        {
            case "bool": return Simple("bool", "Bool", "bool");
            case "byte" or "i8": return Simple("sbyte", "Byte", "byte");
            case "i16": return Simple("short", "I16", "i16");
            case "i32": return Simple("int", "I32", "i32");
            case "i64": return Simple("long", "I64", "i64");
            case "double": return Simple("double", "Double", "double");
            case "string": return Simple("string", "String", "string") with { IsReference = true };
            case "binary": return Simple("byte[]", "Binary", "binary") with { IsReference = true, Wire = "String" };
            case "list" or "set":
                var item = Resolve(type.Parts[0], line);
                return type.Name == "list" ? Collection("List", "List", type, item) : Collection("HashSet", "Set", type, item);
            case "map":
                var key = Resolve(type.Parts[0], line);
                if (key.Wire == "Struct" && !key.IsValue)
                    Problem(line, $"{key.Description} can't be a key before it is marked with (value), so that equal ones are the same key");
                return Collection("OrderedMap", "Map", type, key, Resolve(type.Parts[1], line));
        }
        if (types.Find(file, type.Name) is not { } found)
        {
            Problem(line, $"there is no type {type.Name}; is its file included?");
            return Simple("int", "I32", type.Name);
        }
        var name = $"global::{found.FullName}";
        return found.Kind switch
        {
            TypeKind.Typedef => Resolve(found.Alias!, line),
            TypeKind.Enum =>
                new(name, "I32", found.FullName, false, $"Kinds.Enum<{name}>()", $"({name})protocol.ReadI32()", value => $"(int){value}") { IsEnum = true },
            _ => new(name, "Struct", found.FullName, true, $"{name}.StaticShape.Kind", $"protocol.ReadRecord(new {name}())",
                value => value)
            { IsValue = found.Kind == TypeKind.ValueRecord },
        };
    }

    private static WireType Simple(string cSharp, string kind, string description) =>
        new(cSharp, kind, description, false, $"Kinds.{kind}", $"protocol.Read{kind}()", value => value);

    private static WireType Collection(string cSharp, string kind, ThriftType type, params WireType[] parts)
    {
        var kinds = string.Join(", ", parts.Select(part => part.Kind));
        return new($"{cSharp}<{string.Join(", ", parts.Select(part => part.CSharp))}>", kind,
            $"{type.Name}<{string.Join(",", parts.Select(part => part.Description))}>",
            true, $"Kinds.{kind}({kinds})", $"protocol.Read{kind}({kinds})", value => $"{value}, {kinds}")
        { Parts = parts };
    }

    // --- Values

    private string Literal(ThriftValue value, WireType type, int line)
    {
        if (value.Items is { } items) return $"[{string.Join(", ", items.Select(item => Literal(item, type.Parts[0], line)))}]";
        if (value.Entries is { } entries)
        {
            var pairs = entries.Select(entry => $"[{Literal(entry.Key, type.Parts[0], line)}] = {Literal(entry.Value, type.Parts[1], line)}");
            return $"new() {{ {string.Join(", ", pairs)} }}";
        }
        if (type.CSharp == "string") return Quote(value.Text);
        if (type.IsEnum)
        {
            if (int.TryParse(value.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _)) return $"({type.CSharp})({value.Text})";
            var name = value.Text.Substring(value.Text.LastIndexOf('.') + 1);
            if (!types.HasValue(type.Description, name)) Problem(line, $"{type.Description} has no value {name}");
            return $"{type.CSharp}.{name}";
        }
        if (type.CSharp == "bool") return value.Text is "1" or "true" ? "true" : "false";
        if (type.IsReference) Problem(line, $"\"{value.Text}\" is not a default for a {type.Description}");
        return value.Text;
    }

    private static string Describe(ThriftValue value) =>
        value.Items is { } items ? $"[{string.Join(", ", items.Select(Describe))}]"
        : value.Entries is { } entries ? $"{{{string.Join(", ", entries.Select(entry => $"{Describe(entry.Key)}: {Describe(entry.Value)}"))}}}"
        : value.Text;

    private static bool IsSecret(Field field) => field.Definition.Annotations.ContainsKey("secret");

    private static string Argument(string name) => $"@{name}";

    private static string Quote(string text) =>
        "\"" + text.Replace("\\", "\\\\").Replace("\"", "\\\"").Replace("\n", "\\n").Replace("\t", "\\t") + "\"";

    private void Problem(int line, string message) => Problems.Add(new(line, message));

    /// <summary>Copies the comments of the schema to the generated code.</summary>
    private void Document(int line)
    {
        if (file.CommentOn(line) is { Length: > 0 } comment) Line($"/// <summary>{comment.Replace("&", "&amp;").Replace("<", "&lt;")}</summary>");
    }

    private void Line(string line) => _text.Append(line).Append('\n');
}
