namespace QV.Config;

public partial class TemplateReplacement
{
    public bool HasFormatValues() => IsSetFormatStringValues;
}
