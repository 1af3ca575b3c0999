using System.Collections;

namespace QV;

/// <summary>Is told, and waited for, when modals come and go.</summary>
public interface IModalManagerListener
{
    IEnumerator ModalWillAppear(IModalController modal);
    IEnumerator ModalDidAppear(IModalController modal);
    IEnumerator ModalWillDisappear(IModalController modal);
    IEnumerator ModalDidDisappear(IModalController modal);
}
