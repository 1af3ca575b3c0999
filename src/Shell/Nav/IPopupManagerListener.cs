using System.Collections;

namespace QV;

/// <summary>
/// Receives popup events. The manager waits for its routines. A modal that reacts to popups registers itself while it
/// is open.
/// </summary>
public interface IPopupManagerListener
{
    IEnumerator PopupWillAppear(IPopupController popup);
    IEnumerator PopupDidAppear(IPopupController popup);
    IEnumerator PopupWillDisappear(IPopupController popup);
    IEnumerator PopupDidDisappear(IPopupController popup);
}
