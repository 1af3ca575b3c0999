using Vantorial.Engine;

namespace QV;

public sealed class PackOddsRow : Component
{
    [Set] public required GenericCardSmall Card { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Chance { get; init; }

    /// <param name="key">The item, as <see cref="GenericCardId"/> parses it.</param>
    public void Show(string key, string name, string chance)
    {
        Card.Setup(key, tappable: true);
        (Title.Text, Chance.Text) = (name, chance);
    }
}
