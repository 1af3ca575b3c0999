namespace QV;

public sealed record TemplateAssetBleedBarModel(float CurrentFill, float MaxFill);
