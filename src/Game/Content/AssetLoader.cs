namespace QV;

/// <summary>The assets that one screen has asked for.</summary>
public class AssetLoader;
