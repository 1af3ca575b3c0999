namespace QV;

public sealed class PromptsFeature : Feature
{
    public override void Restarted() => UserPromptUtils.Instance.Restart();
}
