using System.Collections;
using QV.Protocol.Vip;

namespace QV;

/// <summary>Starts the free trial of the subscription, if it is offered to the player.</summary>
public sealed class TemplateButtonActivateVipTrial : TemplateButton
{
    public override void OnButtonPressed(object? param) => ChromeManager.Instance.StartRoutine(PerformActivate());

    private IEnumerator PerformActivate()
    {
        var wasActive = ProfileManager.Player.VipInfo?.Active == true;
        if (!wasActive && ProfileManager.Player.VipInfo?.DisplayActivate == true)
            yield return ThriftServer.Instance.Send(new VipActivateTrialRequest()).Blocking();
        NavigationUtil.LeaveModal(this);
        if (!wasActive && ProfileManager.Player.VipInfo?.Active == true) ModalManager.Instance.PushModal(VipInfoModalModel.CreateTrialActivatedModel());
        SceneManager.Instance.RefreshCurrentScene();
    }
}
