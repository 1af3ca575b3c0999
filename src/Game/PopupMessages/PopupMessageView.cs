using QV.Config;

namespace QV;

/// <summary>What is written on a message, and its buttons.</summary>
public sealed class PopupMessageView : TemplateAssetView<PopupMessage>;
