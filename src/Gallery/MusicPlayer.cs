using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays the game's music in the gallery, with cross-fades and a progress bar.</summary>
public sealed class MusicPlayer : Component, IUpdate
{
    /// <summary>In seconds.</summary>
    private const double Fade = 0.4;

    [Set] public required SoundSource Music { get; set; }
    [Set] public required Label Title { get; set; }
    [Set] public required Image Bar { get; set; }

    /// <summary>"Battle_1" plays sounds/music/battle_1.</summary>
    public void Put(string track)
    {
        StopRoutines();
        Title.Text = track.Replace('_', ' ');
        StartRoutine(Change($"sounds/music/{track.ToLowerInvariant()}"));
    }

    public void Pause() => Music.Paused = !Music.Paused;

    public void Mute() => Music.Muted = !Music.Muted;

    public void Update() => Bar.FillAmount = Music.Clip is { } clip ? (float)(Music.Position / clip.Length) : 0;

    private IEnumerator Change(string path)
    {
        if (Music.IsPlaying)
        {
            Music.FadeTo(0, Fade);
            yield return Wait.Real(Fade);
        }
        Music.Clip = World.Service<Assets>().Get<SoundClip>(path);
        Music.Volume = 0;
        Music.Play();
        Music.FadeTo(1, Fade);
    }
}
