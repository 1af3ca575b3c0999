namespace QV;

/// <summary>Asks the player for one line of text.</summary>
public sealed class InputFieldModalModel : SceneModel
{
    public required string HeaderText { get; init; }
    public string Placeholder { get; init; } = "";
    public string DefaultText { get; init; } = "";
    public int CharacterLimit { get; init; }

    /// <summary>Gets the text without the blanks around it. The modal has closed before.</summary>
    public required Action<string> Accepted { get; init; }

    public override Scene Scene => Scene.SingleInputFieldModal;
    public override bool IsModal => true;
}
