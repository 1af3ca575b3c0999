using System.Collections;

namespace QV;

/// <summary>Receives modal events. The manager waits for its routines.</summary>
public interface IModalManagerListener
{
    IEnumerator ModalWillAppear(IModalController modal);
    IEnumerator ModalDidAppear(IModalController modal);
    IEnumerator ModalWillDisappear(IModalController modal);
    IEnumerator ModalDidDisappear(IModalController modal);
}
