using QV.Config;

namespace QV;

/// <summary>The content of a message and its buttons.</summary>
public sealed class PopupMessageView : TemplateAssetView<PopupMessage>;
