namespace QV;

/// <summary>Marks the constant with the name of a stored setting, so that developers' tools can list it.</summary>
/// <param name="showInEditor">Whether tools list the setting.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PlayerPrefAttribute(bool showInEditor = true) : Attribute
{
    public bool Hidden => !showInEditor;

    /// <summary>The value while nothing is stored. Its type is that of the setting.</summary>
    public object Default { get; init; } = "";
}
