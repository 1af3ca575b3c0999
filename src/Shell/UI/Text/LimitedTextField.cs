using Vantorial.Engine;

namespace QV;

/// <summary>
/// A text field that shows how many characters are left, or what is wrong with the text. It takes a few more characters
/// than allowed, so that the player sees the error instead of a text that was cut.
/// </summary>
public sealed class LimitedTextField : Component
{
    private const int DefaultRoom = 20;
    private const float ShakeSeconds = 0.25f;

    private int _minLength, _maxLength;

    [Set] public required InputField Field { get; init; }
    [Set] public required Label StatusText { get; init; }
    [Set] public required Label ErrorText { get; init; }

    /// <summary>Shown around a field with an error.</summary>
    [Set] public SceneObject? ErrorFrame { get; init; }

    /// <summary>Returns what else is wrong with a text of valid length, or null.</summary>
    public Func<string, string?>? Complaint { get; set; }

    /// <summary>The text without blanks at its ends, which count neither for the minimum nor for the maximum.</summary>
    public string Value => Field.Text.Trim();

    /// <param name="text">The initial text.</param>
    /// <param name="room">The number of characters beyond the maximum that can be typed.</param>
    public void Setup(string? text, int minLength, int maxLength, Func<string, string?> filter, int room = DefaultRoom)
    {
        (_minLength, _maxLength) = (minLength, maxLength);
        (Field.Limit, Field.Validator) = (maxLength + room, filter);
        Field.Text = text ?? "";
        Field.OnChanged.Add(_ => Check(checkMin: false));
        Check(checkMin: false);
    }

    /// <summary>Shows the state of the text. A field that isn't valid shakes, but not while the player is typing.</summary>
    /// <param name="checkMin">False while the player is typing.</param>
    /// <returns>Whether the text is valid.</returns>
    public bool Check(bool checkMin)
    {
        var length = TextUtil.CharacterCount(Value);
        var error = checkMin && length < _minLength ? MinText(_minLength) : length > _maxLength ? MaxText(_maxLength) : Complaint?.Invoke(Value);
        ErrorText.Text = error ?? "";
        StatusText.Text = error is not null ? ""
            : length == 0 ? LocalizedInputStrings.CHARACTERS_MAX_PLURAL_FORMAT.Format(_maxLength)
            : LeftText(_maxLength - length);
        if (ErrorFrame.IsAlive()) ErrorFrame.Active = error is not null;
        if (checkMin && error is not null) Object.Get<ObjectShake>()?.Shake(ShakeSeconds, type: ObjectShake.ShakeType.HorizontalWave);
        return error is null;
    }

    private static string LeftText(int count) =>
        (count == 1 ? LocalizedInputStrings.CHARACTERS_LEFT_SINGLE_FORMAT : LocalizedInputStrings.CHARACTERS_LEFT_PLURAL_FORMAT).Format(count);
    private static string MinText(int count) =>
        (count <= 1 ? LocalizedInputStrings.CHARACTERS_MIN_SINGLE_FORMAT : LocalizedInputStrings.CHARACTERS_MIN_PLURAL_FORMAT).Format(count);
    private static string MaxText(int count) =>
        (count <= 1 ? LocalizedInputStrings.CHARACTERS_MAX_SINGLE_FORMAT : LocalizedInputStrings.CHARACTERS_MAX_PLURAL_FORMAT).Format(count);
}
