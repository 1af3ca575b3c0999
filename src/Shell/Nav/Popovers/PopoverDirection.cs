namespace QV;

/// <summary>The side of an element on which a popover appears.</summary>
public enum PopoverDirection { Center, Left, BottomLeft, Bottom, BottomRight, Right, TopRight, Top, TopLeft }
