using System.Xml;

namespace Vantorial.Engine;

/// <summary>An XML element with its file and line, for error messages. All XML files of the game are read through this class.</summary>
public sealed class Element
{
    /// <summary>The limit for nested elements, together with those of templates. Deeper ones could exceed the stack.</summary>
    internal const int MostLevels = 100;

    public required string Name { get; init; }
    public required string File { get; init; }
    public required int Line { get; init; }
    public List<Attribute> Attributes { get; init; } = [];
    public List<Element> Children { get; init; } = [];

    /// <summary>The text content, trimmed.</summary>
    public string Text { get; set; } = "";

    /// <summary>Where ids are resolved. Each use of a template has its own scope, so that ids may repeat.</summary>
    internal Scope Scope { get; set; } = Scope.Outermost;

    /// <summary>Ids that the uses of templates assigned to this element, each with the scope of the use.</summary>
    internal List<(Scope Scope, string Id)> GivenIds { get; init; } = [];

    /// <summary>The template use that this element was copied from.</summary>
    internal Element? UsedBy { get; init; }

    /// <summary>The number of nested elements, including this one.</summary>
    internal int Levels => 1 + Children.Select(static child => child.Levels).DefaultIfEmpty().Max();

    private HashSet<string>? _asked;

    /// <param name="IsEmptyParameter">Whether the value comes from an empty template parameter. The component's default applies then.</param>
    public sealed record Attribute(string Name, string Value, bool IsEmptyParameter = false);

    public string? this[string name]
    {
        get
        {
            _asked?.Add(name);
            return Attributes.Find(attribute => attribute.Name == name && !attribute.IsEmptyParameter)?.Value;
        }
    }

    /// <summary>Whether the element adds a component to the surrounding object, as "and.FadeImage" does.</summary>
    public bool IsFurtherComponent => Name.StartsWith("and.", StringComparison.Ordinal);

    /// <summary>Member names start with a lower-case letter, object names with an upper-case one.</summary>
    public bool IsMember => char.IsLower(Name[0]) && !IsFurtherComponent;

    /// <summary>Creates an error message. If the element comes from a template, it also names the files that use the template.</summary>
    public FileProblem Problem(string message)
    {
        var users = new List<string>();
        for (var by = UsedBy; by is not null; by = by.UsedBy)
            if (by.File != File) users.Add($"{by.File}:{by.Line}");
        return new(File, Line, users.Count == 0 ? message : $"{message} (used in {string.Join(", ", users)})");
    }

    /// <summary>Starts to record which attributes are read, for <see cref="FindUnreadAttributes"/>.</summary>
    public void Watch()
    {
        _asked = [];
        foreach (var child in Children) child.Watch();
    }

    /// <summary>Returns an error for each attribute that was never read, probably a typo. Elements without any read attribute are skipped.</summary>
    public IEnumerable<FileProblem> FindUnreadAttributes()
    {
        var unread = _asked is not { Count: > 0 } asked ? [] : Attributes
            .Where(attribute => !asked.Contains(attribute.Name))
            .Select(attribute => Problem($"{Name} has no field \"{attribute.Name}\"{Guess.For(attribute.Name, asked)}"));
        return unread.Concat(Children.SelectMany(child => child.FindUnreadAttributes()));
    }

    internal void Set(string name, string value)
    {
        var index = Attributes.FindIndex(attribute => attribute.Name == name);
        if (index < 0) Attributes.Add(new(name, value));
        else Attributes[index] = new(name, value);
    }

    /// <exception cref="BrokenFileException">The file is not well-formed XML.</exception>
    public static Element Load(string path, string shownAs)
    {
        using var reader = XmlReader.Create(path, new XmlReaderSettings { IgnoreComments = true, DtdProcessing = DtdProcessing.Prohibit });
        return Read(reader, shownAs);
    }

    public static Element Parse(string text, string shownAs)
    {
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { IgnoreComments = true, DtdProcessing = DtdProcessing.Prohibit });
        return Read(reader, shownAs);
    }

    private static Element Read(XmlReader reader, string file)
    {
        try
        {
            var open = new Stack<Element>();
            while (reader.Read())
            {
                switch (reader.NodeType)
                {
                    case XmlNodeType.Element:
                        var element = new Element { Name = reader.Name, File = file, Line = ((IXmlLineInfo)reader).LineNumber };
                        var isEmpty = reader.IsEmptyElement;
                        if (open.Count == MostLevels) throw new BrokenFileException([element.Problem($"there are more than {MostLevels} nested elements")]);
                        while (reader.MoveToNextAttribute()) element.Attributes.Add(new(reader.Name, reader.Value));
                        if (open.TryPeek(out var parent)) parent.Children.Add(element);
                        if (!isEmpty) open.Push(element);
                        else if (open.Count == 0) return element;
                        break;
                    case XmlNodeType.EndElement:
                        var closed = open.Pop();
                        if (open.Count == 0) return closed;
                        break;
                    case XmlNodeType.Text or XmlNodeType.CDATA:
                        open.Peek().Text += reader.Value.Trim();
                        break;
                }
            }
            throw new BrokenFileException([new(file, 1, "the file is empty")]);
        }
        catch (XmlException error)
        {
            throw new BrokenFileException([FileProblem.From(file, error)]);
        }
    }
}
