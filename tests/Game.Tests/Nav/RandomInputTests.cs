namespace QV.Tests;

/// <summary>Plays the whole game, from the loading screen on, with random input and network failures.</summary>
public sealed class RandomInputTests
{
    private const int Bursts = 40, MovesOfBurst = 40;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void After_random_input_and_network_failures_the_game_becomes_idle_without_leaks(int seed)
    {
        using var player = new RandomPlayer(seed);
        for (var burst = 0; burst < Bursts; burst++)
        {
            for (var move = 0; move < MovesOfBurst; move++) player.Move();
            player.BecomeIdle();
        }
    }
}
