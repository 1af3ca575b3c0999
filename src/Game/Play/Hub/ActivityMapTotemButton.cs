namespace QV;

/// <summary>The button of an activity on the map. The map sets its action.</summary>
public sealed class ActivityMapTotemButton : DarkenButton;
