using QV.Config;

namespace QV;

/// <summary>
/// Marks a member that contains a template symbol or a literal of that type: the id of a sprite, a number, a flag.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TemplateSymbolAttribute(TemplateSymbolType type) : Attribute
{
    public TemplateSymbolType Type => type;
}
