using System.Collections;

namespace QV;

/// <summary>Is told, and waited for, when popups come and go. A modal that reacts to them installs itself for its time.</summary>
public interface IPopupManagerListener
{
    IEnumerator PopupWillAppear(IPopupController popup);
    IEnumerator PopupDidAppear(IPopupController popup);
    IEnumerator PopupWillDisappear(IPopupController popup);
    IEnumerator PopupDidDisappear(IPopupController popup);
}
