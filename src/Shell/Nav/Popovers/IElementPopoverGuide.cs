namespace QV;

/// <summary>Hears on which side a popover lies, for instance to turn its arrow.</summary>
public interface IElementPopoverGuide
{
    PopoverDirection PopoverDirection { get; set; }
}
