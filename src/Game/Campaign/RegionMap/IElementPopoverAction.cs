using System.Collections;

namespace QV;

/// <summary>Opens and closes the popover of a mission on a map.</summary>
public interface IElementPopoverAction
{
    IEnumerator OpenPopover(bool animated);
    IEnumerator ClosePopover(bool animated);
}
