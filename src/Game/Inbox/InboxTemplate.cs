using QV.Config;

namespace QV;

/// <summary>The template of a configured row.</summary>
/// <param name="Id">Identifies the record among those of its kind.</param>
internal readonly record struct InboxTemplate(string Id, string AssetId, List<TemplatePrefetch>? Prefetch);
