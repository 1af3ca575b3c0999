namespace Vantorial.Engine;

/// <summary>Converts the elements of a file to a blueprint, and collects all errors.</summary>
internal sealed class BlueprintReader(TypeRegistry types, Assets assets, List<FileProblem> problems)
{
    /// <summary>Attributes of the object itself. Component members can't use these names.</summary>
    public static readonly IReadOnlySet<string> ObjectWords =
        new HashSet<string>([.. Placement.AttributeNames, "id", "tag", "layer", "active", "slot", "place", "when"]);

    private const int MaxListedFields = 16;

    private readonly Dictionary<(Scope, string), ObjectPlan> _byId = [];
    private readonly List<(ObjectPlan Owner, Element Source, ComponentPlan Plan, SetMember Member, string Text)> _references = [];
    private int _count;

    public Blueprint Read(Element root, Type? rootComponent = null)
    {
        var plan = ReadObject(root, rootComponent);
        foreach (var (owner, source, component, member, text) in _references)
            if (Resolve(owner, source, member, text) is { } value) component.Settings.Add((member, value));
        return new() { Root = plan, ObjectCount = _count };
    }

    /// <summary>Reads data that is not part of an object. It can't refer to objects.</summary>
    public Func<object> ReadData(Element source, Type type)
    {
        var plan = new ComponentPlan(type);
        ReadSettings(null!, source, [plan], new HashSet<string>());
        CheckRequired(source, plan);
        var value = new ValuePlan.Owned(plan);
        return () => value.Make([]);
    }

    private ObjectPlan ReadObject(Element element, Type? rootComponent = null)
    {
        var plan = new ObjectPlan
        {
            Index = _count++,
            Name = element.GivenIds is [.., var given] ? given.Id : element["id"] ?? (element.Name == "Scene" ? element["name"] : null) ?? element.Name,
            Source = element,
            Place = Placement.Read(element, problems),
            Tag = element["tag"] ?? "",
            Layer = element["layer"] is { } layer ? (int?)ReadWord(element, "layer", typeof(int), layer) : null,
            Active = element["active"] is not { } active || ReadWord(element, "active", typeof(bool), active) is not false,
            Layout = element["place"] switch { "world" => false, "page" => true, _ => null },
        };
        if (element["id"] is { } id) Register(element, element.Scope, id, plan);
        foreach (var (scope, givenId) in element.GivenIds) Register(element, scope, givenId, plan);

        if (rootComponent is not null) plan.Components.Add(new(rootComponent));
        else if (element.Name is not ("Object" or "Scene")) AddComponent(plan, element, element.Name);
        foreach (var further in element.Children.Where(child => child.IsFurtherComponent)) AddComponent(plan, further, further.Name[4..]);
        // An unknown component was already reported; its attributes would only repeat the error.
        if (plan.Components.Count > 0 || element.Name is "Object" or "Scene") ReadSettings(element, plan);
        foreach (var child in element.Children)
            if (!child.IsFurtherComponent && !child.IsMember) plan.Children.Add(ReadObject(child));
        return plan;
    }

    private void AddComponent(ObjectPlan plan, Element element, string name)
    {
        if (types.FindComponent(name) is not { } type)
            problems.Add(element.Problem($"there is no component {name}{Guess.For(name, types.AllOf(typeof(Component)).Select(known => known.Name))}"));
        else
        {
            if (assets.AreDownloaded && type.IsDefined(typeof(ShippedOnlyAttribute), inherit: true))
                problems.Add(element.Problem($"files of bundles can't use {name}"));
            plan.Components.Add(new(type));
        }
    }

    private void Register(Element element, Scope scope, string id, ObjectPlan plan)
    {
        if (!_byId.TryAdd((scope, id), plan))
            problems.Add(element.Problem($"there are two objects with the id {id}; the other stands in line {_byId[(scope, id)].Source.Line}"));
    }

    /// <summary>Each attribute sets the first component that has a member of that name.</summary>
    private void ReadSettings(ObjectPlan plan, Element source, IReadOnlyList<ComponentPlan> candidates, IReadOnlySet<string> ignored)
    {
        foreach (var (name, value, isEmptyParameter) in source.Attributes)
        {
            if (ignored.Contains(name)) continue;
            if (FindMember(candidates, name) is ({ } component, { } member))
            {
                if (!isEmptyParameter || member.Type == typeof(string)) ReadText(plan, source, component, member, value);
            }
            else problems.Add(source.Problem(Unknown(candidates, name)));
        }
        foreach (var child in source.Children.Where(child => child.IsMember))
        {
            if (FindMember(candidates, child.Name) is ({ } component, { } member)) component.Settings.Add((member, ReadElement(plan, child, member.Type)));
            else problems.Add(child.Problem(Unknown(candidates, child.Name)));
        }
    }

    private void ReadSettings(Element element, ObjectPlan plan)
    {
        ReadSettings(plan, element, plan.Components, ObjectWords);
        var further = element.Children.Where(child => child.IsFurtherComponent && types.FindComponent(child.Name[4..]) is not null).ToList();
        foreach (var (source, component) in further.Zip(plan.Components.Skip(plan.Components.Count - further.Count)))
            ReadSettings(plan, source, [component], new HashSet<string>());
        foreach (var component in plan.Components) CheckRequired(element, component);
    }

    private void CheckRequired(Element element, ComponentPlan component)
    {
        foreach (var member in TypeTable.Of(component.Type).Members)
            if (member.Required && component.Settings.All(setting => setting.Member != member)
                && _references.All(reference => reference.Plan != component || reference.Member != member))
                problems.Add(element.Problem($"{component.Type.Name} needs {member.Name}"));
    }

    private static (ComponentPlan?, SetMember?) FindMember(IReadOnlyList<ComponentPlan> candidates, string name)
    {
        foreach (var component in candidates)
            if (TypeTable.Of(component.Type).Find(name) is { } member) return (component, member);
        return default;
    }

    private static string Unknown(IReadOnlyList<ComponentPlan> candidates, string name)
    {
        if (ObjectWords.Contains(name)) return $"\"{name}\" belongs to the object: write it at the element around this one";
        var memberNames = candidates.SelectMany(component => TypeTable.Of(component.Type).Members).Select(member => member.Name).ToList();
        var hint = Guess.For(name, memberNames.Concat(ObjectWords));
        if (hint == "" && memberNames.Count is > 0 and < MaxListedFields) hint = $"; it has {string.Join(", ", memberNames)}";
        return $"{(candidates is [var first, ..] ? first.Type.Name : "an object")} has no field \"{name}\"{hint}";
    }

    private void ReadText(ObjectPlan owner, Element source, ComponentPlan component, SetMember member, string text)
    {
        if (IsReference(member.Type) || IsReferenceList(member.Type) || typeof(EventList).IsAssignableFrom(member.Type))
            _references.Add((owner, source, component, member, text));
        else if (ReadValue(source, member.Name, member.Type, text) is { } value) component.Settings.Add((member, value));
    }

    private ValuePlan? ReadValue(Element source, string name, Type type, string text)
    {
        if (assets.CanRead(type))
        {
            if (text == "") return new ValuePlan.Constant(null);
            if (assets.Exists(text)) return new ValuePlan.Asset(assets, type, text);
            return Fail(source, $"{name}: there is no {type.Name} \"{text}\"{Guess.For(text, assets.All())}");
        }
        if (ItemOf(type) is { } item && assets.CanRead(item))
            return new ValuePlan.Items(type,
                [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(path => ReadValue(source, name, item, path)).OfType<ValuePlan>()]);
        if ((type == typeof(Color) || type == typeof(Color?)) && !text.StartsWith('#')) return ReadNamedColor(source, name, text);
        if (!ValueReader.Reads(type)) return Fail(source, $"{name} is not a value for an attribute; write it as an element <{name}>");
        try
        {
            var value = ValueReader.Read(type, text);
            return value is null or string or ValueType ? new ValuePlan.Constant(value) : new ValuePlan.Read(type, text);
        }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException)
        {
            return Fail(source, $"{name}=\"{text}\": {error.Message}");
        }
    }

    private ValuePlan? ReadNamedColor(Element source, string name, string text)
    {
        var colors = assets.Get<Palette>("colors").Colors;
        return colors.TryGetValue(text, out var color)
            ? new ValuePlan.Constant(color)
            : Fail(source, $"{name}=\"{text}\": there is no such colour; write #rrggbb, #rrggbbaa or a name from colors.xml{Guess.For(text, colors.Keys)}");
    }

    /// <summary>Reads a member that is written as an element: an object with members of its own, or a list with one element per item.</summary>
    private ValuePlan ReadElement(ObjectPlan owner, Element source, Type type)
    {
        var item = ItemOf(type);
        if (item is not null) return new ValuePlan.Items(type, [.. source.Children.Select(child => ReadElement(owner, child, item))]);
        if (source is { Attributes.Count: 0, Children.Count: 0 } && ValueReader.Reads(type))
            return ReadValue(source, source.Name, type, source.Text) ?? new ValuePlan.Constant(null);

        // The element of an item may name a derived class.
        var concrete = type.IsAbstract || type.IsInterface || types.Find(source.Name)?.IsAssignableTo(type) == true ? types.Find(source.Name) : type;
        if (concrete is null || !concrete.IsAssignableTo(type) || concrete.IsAbstract)
            return Fail(source, $"there is no {type.Name} called {source.Name}{Guess.For(source.Name, types.AllOf(type).Select(known => known.Name))}")
                ?? new ValuePlan.Constant(null);
        var plan = new ComponentPlan(concrete);
        ReadSettings(owner, source, [plan], new HashSet<string>());
        CheckRequired(source, plan);
        return new ValuePlan.Owned(plan);
    }

    /// <summary>Returns the item type of a list or array, or null for other types.</summary>
    private static Type? ItemOf(Type type) =>
        type.IsArray ? type.GetElementType() : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    // --- References

    private static bool IsReference(Type type) =>
        type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)) || (type.IsInterface && !type.IsGenericType);

    private static bool IsReferenceList(Type type) =>
        (type.IsArray && IsReference(type.GetElementType()!))
            || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) && IsReference(type.GetGenericArguments()[0]));

    private ValuePlan? Resolve(ObjectPlan owner, Element source, SetMember member, string text)
    {
        if (typeof(EventList).IsAssignableFrom(member.Type)) return ResolveCalls(owner, source, member.Type, text);
        if (!IsReferenceList(member.Type)) return ResolveOne(owner, source, member, member.Type, text);
        var item = member.Type.IsArray ? member.Type.GetElementType()! : member.Type.GetGenericArguments()[0];
        var items =
            text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(word => ResolveOne(owner, source, member, item, word)).OfType<ValuePlan>();
        return new ValuePlan.Items(member.Type, [.. items]);
    }

    private ValuePlan? ResolveOne(ObjectPlan owner, Element source, SetMember member, Type wanted, string text)
    {
        var target = FindTarget(owner, source, text);
        if (target is null && text.LastIndexOf('.') is > 0 and var dot && types.FindComponent(text[(dot + 1)..]) is { } named)
            return named.IsAssignableTo(wanted)
                ? ResolveOne(owner, source, member, named, text[..dot])
                : Fail(source, $"{member.Name}: {named.Name} is not a {wanted.Name}");
        if (target is null) return Fail(source, $"{member.Name}: {DescribeMissingObject(text)}");
        var fits = wanted == typeof(SceneObject) || wanted == typeof(Transform) || wanted == typeof(LayoutRect)
            || target.Components.Any(component => component.Type.IsAssignableTo(wanted));
        return fits ? new ValuePlan.Reference(target, wanted) : Fail(source, $"{member.Name}: \"{text}\" has no {wanted.Name}");
    }

    /// <summary>Parses calls with optional arguments: "menu.Open; sounds.Play click".</summary>
    private ValuePlan? ResolveCalls(ObjectPlan owner, Element source, Type type, string text)
    {
        var calls = new List<ValuePlan>();
        foreach (var call in text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var words = call.Split(' ', 2, StringSplitOptions.TrimEntries);
            var dot = words[0].LastIndexOf('.');
            if (dot <= 0) return Fail(source, $"\"{call}\" is not a call; write object.Operation, perhaps with a value behind it");
            if (FindTarget(owner, source, words[0][..dot]) is not { } target) return Fail(source, $"\"{call}\": {DescribeMissingObject(words[0][..dot])}");
            var message = words[0][(dot + 1)..];
            if (Message.FindMistake(target.Name, target.Components.Select(component => component.Type), message, words.ElementAtOrDefault(1)) is { } mistake)
                return Fail(source, $"\"{call}\": {mistake}");
            var plan = new ComponentPlan(typeof(BoundCall));
            void Set(string name, ValuePlan value) => plan.Settings.Add((TypeTable.Of(typeof(BoundCall)).Find(name)!, value));
            Set("target", new ValuePlan.Reference(target, typeof(SceneObject)));
            Set("message", new ValuePlan.Constant(message));
            if (words.Length > 1) Set("argument", new ValuePlan.Constant(words[1]));
            calls.Add(new ValuePlan.Owned(plan));
        }
        var list = new ComponentPlan(type);
        list.Settings.Add((TypeTable.Of(type).Find("calls")!, new ValuePlan.Items(typeof(List<BoundCall>), calls)));
        return new ValuePlan.Owned(list);
    }

    private string DescribeMissingObject(string text) => $"there is no object \"{text}\"" + (_byId.Keys.Any(key => key.Item2 == text)
        ? $" here, but in a template: write \"ID/{text}\" with the id of its use, or \"self/{text}\" if it is below this object"
        : Guess.For(text, _byId.Keys.Select(key => key.Item2)));

    /// <summary>Resolves "self", an object id in scope, or a path that starts with one of them: "send/label".</summary>
    private ObjectPlan? FindTarget(ObjectPlan owner, Element source, string text)
    {
        var steps = text.Split('/');
        var found = steps[0] == "self" ? owner : null;
        for (var scope = source.Scope; scope is not null && found is null; scope = scope.Outer) _byId.TryGetValue((scope, steps[0]), out found);
        foreach (var step in steps.Skip(1)) found = found is null ? null : FindBelow(found, step);
        return found;
    }

    private static ObjectPlan? FindBelow(ObjectPlan plan, string name)
    {
        foreach (var child in plan.Children)
            if ((child.Name == name || child.Source["id"] == name ? child : FindBelow(child, name)) is { } found) return found;
        return null;
    }

    private object? ReadWord(Element element, string name, Type type, string text)
    {
        try { return ValueReader.Read(type, text); }
        catch (FormatException error)
        {
            problems.Add(element.Problem($"{name}=\"{text}\": {error.Message}"));
            return null;
        }
    }

    private ValuePlan? Fail(Element element, string message)
    {
        problems.Add(element.Problem(message));
        return null;
    }
}
