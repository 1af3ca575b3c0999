using Vantorial.Engine;

namespace QV;

/// <summary>A row with a choice that a button changes, and a button that confirms it.</summary>
public sealed class BattleModeRow : Component
{
    [Set] public required Label Choice { get; init; }
    [Set] public required Button Next { get; init; }
    [Set] public required Button Play { get; init; }

    /// <summary>Hides the row if there is nothing to choose.</summary>
    /// <param name="chosen">Called with the index of each new choice, and with the first one.</param>
    public void Setup(IReadOnlyList<string> choices, int first, Action<int> chosen, Action? play)
    {
        Object.Active = choices.Count > 0;
        if (!Object.Active) return;
        Show(first);
        Next.OnClick.Add(() => Show((first + 1) % choices.Count));
        if (play is not null) Play.OnClick.Add(play);
        Next.Object.Active = choices.Count > 1;

        void Show(int choice)
        {
            first = choice;
            Choice.Text = choices[choice];
            chosen(choice);
        }
    }
}
