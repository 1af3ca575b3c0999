namespace QV;

/// <summary>Asks the player for one line of text.</summary>
public sealed class InputFieldModalModel : SceneModel
{
    public required string HeaderText { get; init; }
    public string Placeholder { get; init; } = "";
    public string DefaultText { get; init; } = "";
    public int CharacterLimit { get; init; }
    public int MinimumCharacters { get; init; }
    public bool AllowEmoji { get; init; }

    /// <summary>Called after the modal was closed without an answer.</summary>
    public Action? CancelAction { get; init; }

    /// <summary>Called with the trimmed text after the modal has closed.</summary>
    public required Action<string> Accepted { get; init; }

    public override Scene Scene => Scene.SingleInputFieldModal;
    public override bool IsModal => true;
}
