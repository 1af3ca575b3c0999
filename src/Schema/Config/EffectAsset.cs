namespace QV.Config;

/// <summary>Something that an effect shows: a scene template, or a picture.</summary>
public readonly record struct EffectAsset(Asset Asset, bool IsPicture);
