using QV.Config;

namespace QV;

/// <summary>The member takes a symbol, or a text of that kind: the id of a sprite, a number, a flag.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TemplateSymbolAttribute(TemplateSymbolType type) : Attribute
{
    public TemplateSymbolType Type => type;
}
