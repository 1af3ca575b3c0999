namespace QV;

/// <summary>The side of a thing on which a bubble about it appears.</summary>
public enum PopoverDirection { Center, Left, BottomLeft, Bottom, BottomRight, Right, TopRight, Top, TopLeft }
