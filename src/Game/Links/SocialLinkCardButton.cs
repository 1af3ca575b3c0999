using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens the link when pressed.</summary>
public sealed class SocialLinkCardButton : SocialLinkCardElement
{
    public override void Setup(SocialLink? socialLink, Component source) => Object.Need<DarkenButton>().Setup(OnButtonPressed, socialLink);

    public void OnButtonPressed(object? param)
    {
        if (param is SocialLink link) SocialLinkManager.Instance.ClaimSocialLink(link, OnSocialLinkFinish);
    }

    /// <summary>Hides the reward, since it has been paid.</summary>
    public void OnSocialLinkFinish()
    {
        if (!this.IsAlive()) return;
        if (Object.GetAbove<IModalController>() is not null) ModalManager.Instance.RefreshCurrentModal(null, force: false);
        else SceneManager.Instance.RefreshCurrentScene();
    }
}
