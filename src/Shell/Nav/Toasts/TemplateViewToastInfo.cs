namespace QV;

/// <summary>A toast with a configured view.</summary>
public sealed class TemplateViewToastInfo : ToastInfo
{
    public required Config.Asset Asset { get; init; }
    public List<string> TemplateIds { get; init; } = [];
    public List<Config.TemplatePrefetch> TemplatePrefetch { get; init; } = [];
    public override bool IsCustom => true;
}
