namespace QV;

/// <summary>Is notified of the side on which a popover appears, for example to rotate its arrow.</summary>
public interface IElementPopoverGuide
{
    PopoverDirection PopoverDirection { get; set; }
}
