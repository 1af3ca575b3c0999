namespace Vantorial.Engine;

/// <summary>
/// Replaces each use of a template by a copy of its content. Parameters are filled in; other attributes are set on its
/// root object ("title.color" on the child named title), and child elements go into the object with slot="true".
/// Doubled braces escape: "{{price}}" becomes "{price}".
/// </summary>
internal sealed class Templates(Func<string, Element> load, Func<string, bool> exists, Func<IEnumerable<string>> all, List<FileProblem> problems)
{
    private static readonly HashSet<string> ParameterAttributes = ["name", "default"];

    private readonly Stack<string> _open = new();

    /// <summary>The number of elements and uses of templates around the current one.</summary>
    private int _level;

    /// <summary>Whether a template couldn't be read. References to its objects would only cause further errors.</summary>
    public bool LacksTemplate { get; private set; }

    /// <summary>Expands all template uses below the element, in place.</summary>
    public void ExpandChildren(Element parent)
    {
        _level++;
        for (var i = 0; i < parent.Children.Count; i++)
        {
            if (parent.Children[i].Name == "Use")
            {
                if (Expand(parent.Children[i]) is { } expanded) parent.Children[i] = expanded;
                else parent.Children.RemoveAt(i--);
            }
            else ExpandChildren(parent.Children[i]);
        }
        _level--;
    }

    /// <returns>The expanded element, or null after an error.</returns>
    public Element? Expand(Element use)
    {
        var name = use["template"];
        if (name is null) return Fail(use, "Use needs the name of a template");
        if (_open.Contains(name)) return Fail(use, $"the template {name} uses itself: {string.Join(" > ", _open.Reverse())} > {name}");
        if (!exists(name)) return Fail(use, $"there is no template {name}{Guess.For(name, all())}");

        Element template;
        try { template = load(name); }
        catch (BrokenFileException error)
        {
            problems.AddRange(error.Problems);
            LacksTemplate = true;
            return null;
        }
        var body = template.Children.Where(child => child.Name != "Param").ToList();
        if (template.Name != "Template" || body.Count != 1)
            return Fail(template, "a template is <Template> with parameters (<Param name=… default=…/>) and one object");

        var values = ReadParameters(template, use);
        var copy = Copy(body[0], values, new Scope(use.Scope), use);
        if (copy is null) return Fail(use, $"nothing of the template {name} is left");
        Override(copy, use, values);
        Fill(copy, use);
        if (_level + copy.Levels > Element.MostLevels) return Fail(use, $"the template {name} makes more than {Element.MostLevels} nested elements");
        _open.Push(name);
        _level++;
        if (copy.Name == "Use") copy = Expand(copy);
        else ExpandChildren(copy);
        _level--;
        _open.Pop();
        return copy;
    }

    private Dictionary<string, string> ReadParameters(Element template, Element use)
    {
        var values = new Dictionary<string, string>();
        foreach (var parameter in template.Children.Where(child => child.Name == "Param"))
        {
            foreach (var attribute in parameter.Attributes.Where(attribute => !ParameterAttributes.Contains(attribute.Name)))
                problems.Add(parameter.Problem($"a parameter has a name and perhaps a default, no {attribute.Name}"));
            if (parameter["name"] is not { } name) problems.Add(parameter.Problem("this parameter has no name"));
            else if ((use[name] ?? parameter["default"]) is { } value) values[name] = value;
            else
            {
                problems.Add(use.Problem($"the template {use["template"]} needs {name}"));
                values[name] = "";
            }
        }
        return values;
    }

    /// <returns>Null if the element's "when" condition is false.</returns>
    private Element? Copy(Element from, Dictionary<string, string> values, Scope scope, Element use)
    {
        if (from["when"] is { } when && Substitute(when, values, from) is "" or "false") return null;
        var copy = new Element
        {
            Name = from.Name,
            File = from.File,
            Line = from.Line,
            Scope = scope,
            UsedBy = use,
            Text = Substitute(from.Text, values, from)
        };
        foreach (var (name, written, _) in from.Attributes)
        {
            if (name == "when") continue;
            var value = Substitute(written, values, from);
            copy.Attributes.Add(new(name, value, IsEmptyParameter: value == "" && written != ""));
        }
        foreach (var child in from.Children)
            if (Copy(child, values, scope, use) is { } kept) copy.Children.Add(kept);
        return copy;
    }

    private string Substitute(string text, Dictionary<string, string> values, Element element)
    {
        for (var open = text.IndexOf('{'); open >= 0; open = text.IndexOf('{', open))
        {
            var close = text.IndexOf('}', open);
            if (close < 0) break;
            if (text[open + 1] == '{' && text.AsSpan(close).StartsWith("}}"))
            {
                text = string.Concat(text.AsSpan(0, open), text.AsSpan(open + 1, close - open), text.AsSpan(close + 2));
                open = close;
                continue;
            }
            var name = text[(open + 1)..close];
            if (!values.TryGetValue(name, out var value))
            {
                // Placeholders such as {0} belong to localized texts, not to templates.
                if (name.Length > 0 && char.IsLetter(name[0]))
                    problems.Add(element.Problem($"the template has no parameter {name}{Guess.For(name, values.Keys)}"));
                open = close;
                continue;
            }
            text = string.Concat(text.AsSpan(0, open), value, text.AsSpan(close + 1));
            open += value.Length;
        }
        return text;
    }

    private void Override(Element copy, Element use, Dictionary<string, string> values)
    {
        copy.GivenIds.AddRange(use.GivenIds);
        foreach (var (name, value, _) in use.Attributes.Where(attribute => !attribute.IsEmptyParameter))
        {
            if (name == "id") copy.GivenIds.Add((use.Scope, value));
            if (name is "template" or "id" || values.ContainsKey(name)) continue;
            var dot = name.IndexOf('.');
            if (dot < 0) copy.Set(name, value);
            else if (FindById(copy, name[..dot]) is { } part) part.Set(name[(dot + 1)..], value);
            // In nested templates, the child may be part of the inner one.
            else if (copy.Name == "Use") copy.Set(name, value);
            else problems.Add(use.Problem($"the template {use["template"]} has no object {name[..dot]}{Guess.For(name[..dot], Ids(copy))}"));
        }
    }

    private void Fill(Element copy, Element use)
    {
        if (use.Children.Count == 0) return;
        var slot = FindSlot(copy) ?? copy;
        foreach (var child in use.Children) (child.IsFurtherComponent || child.IsMember ? copy : slot).Children.Add(child);
    }

    private static Element? FindSlot(Element element) =>
        element["slot"] == "true" ? element : element.Children.Select(FindSlot).FirstOrDefault(found => found is not null);

    private static Element? FindById(Element element, string id) =>
        element["id"] == id || element.GivenIds.Any(given => given.Id == id)
            ? element
            : element.Children.Select(child => FindById(child, id)).FirstOrDefault(found => found is not null);

    private static IEnumerable<string> Ids(Element element) => element.Children.SelectMany(Ids).Concat(element["id"] is { } id ? [id] : []);

    private Element? Fail(Element element, string message)
    {
        problems.Add(element.Problem(message));
        return null;
    }
}
