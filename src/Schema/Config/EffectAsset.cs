namespace QV.Config;

/// <summary>The visual of an effect: a scene template or a picture.</summary>
public readonly record struct EffectAsset(Asset Asset, bool IsPicture);
