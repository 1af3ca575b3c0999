namespace QV;

/// <summary>What can be pressed of a place on the map. The map tells it where it leads.</summary>
public sealed class ActivityMapTotemButton : DarkenButton;
