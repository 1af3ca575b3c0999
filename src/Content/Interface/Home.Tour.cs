namespace QV.Content;

/// <summary>Places that come by post: what they show is in the bundles of downloads/.</summary>
public sealed partial class Home
{
    /// <returns>What the programme says of them.</returns>
    private IEnumerable<string> OnTour() =>
    [
        Guest("attic_of_stars", "The attic of stars", "A guest from far away. It comes by post.", "download", "tour",
            ("stage", "stages/attic_of_stars"), ("text", "Where the planets hang on strings until somebody needs a night.")),
        Guest("thorn_garden", "The thorn garden", "It travels with its own roses.", "download", "tour",
            ("stage", "stages/thorn_garden"), ("text", "Mind your cape. The roses have scissors too.")),
    ];

    private string Guest(string id, string title, string invitation, string icon, string template, params (string Symbol, string Text)[] words)
    {
        Screen(id, title, "On tour", template, [], scrolls: false, words);
        return Tile($"play_{id}", "notice", Notice(title, invitation, icon, "", $"DownloadableScene/{id}"));
    }
}
