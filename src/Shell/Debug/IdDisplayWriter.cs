namespace QV;

/// <summary>Shows ids in place of names, for developers.</summary>
public static class IdDisplayWriter
{
    public static void OverrideDisplaysWithIds() => ConfigManager.Instance.IdsAreOn = !ConfigManager.Instance.IdsAreOn;
}
