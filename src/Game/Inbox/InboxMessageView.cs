using QV.Profile;

namespace QV;

/// <summary>Replaces the button of an opened letter. The letter's layout configures it.</summary>
public sealed class InboxMessageView : TemplateAssetView<InboxMessage>;
