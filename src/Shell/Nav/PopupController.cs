using System.Collections;

namespace QV;

/// <summary>A dialog on the topmost layer: errors, questions, confirmations.</summary>
public abstract class PopupController<T> : Controller<T>, IPopupController where T : SceneModel
{
    protected override void OnCreated() => PopupManager.Instance.RegisterPopupController(this);

    public virtual string GetName() => "PopupController";
    public virtual void OnScrimPressedCallback() => PopupManager.Instance.PopPopup();
    public override IEnumerator RefreshAssets() { yield break; }
    public override void BackButtonCallback() => OnScrimPressedCallback();
}
