namespace QV;

/// <summary>The side of a thing on which a bubble about it appears.</summary>
public enum PopoverDirection { Center, Left, BottomLeft, Bottom, BottomRight, Right, TopRight, Top, TopLeft }

/// <summary>Hears on which side a popover lies, for instance to turn its arrow.</summary>
public interface IElementPopoverGuide
{
    PopoverDirection PopoverDirection { get; set; }
}
