/*
 * Moves a pawn near to and away from a standing character, and checks that it waves once, turns to
 * the pawn and turns back when the pawn has gone.
 */
using Vorn.Core.Tests;

namespace Vorn.Project.Tests;

public sealed class SellerTests : GameTest
{
    [Fact]
    public void ItWavesOnceToWhoComesAndTurnsBackWhenItIsAlone()
    {
        OpenContent();
        var pawn = Instantiate(Content.Current.Get<Entity>("templates/Pawn"), new(0, 0, 20), Quaternion.Identity).Get<PawnController>()!;
        // The test lays no floor, so a pawn with gravity would fall while the seller is watched.
        pawn.Motor.Rigidbody.UsesGravity = false;
        var seller = Instantiate(Content.Current.Get<Entity>("templates/characters/Townsperson"));
        var waves = 0;
        var (wasWaving, animator) = (false, seller.Get<Animator>()!);

        Watch(1);
        Assert.Equal((0, 0), (waves, Looks()));
        pawn.Motor.Teleport(new(2, 0, 0), Quaternion.Identity);
        Watch(8);
        Assert.Equal((1, 90), (waves, Looks()));
        pawn.Motor.Teleport(new(2, 0, 20), Quaternion.Identity);
        Watch(8);
        Assert.Equal((1, 0), (waves, Looks()));

        int Looks() => (int)MathF.Round(seller.Transform.WorldAngles.Y);

        void Watch(float seconds)
        {
            for (var i = 0; i < seconds * 50; i++)
            {
                Frames(1);
                var isWaving = animator.CurrentStateIs("Greet");
                // Counts the frame in which the wave begins, not those in which it lasts;
                // wasWaving outlives a call, so a wave that runs on into the next Watch is not
                // counted twice.
                waves += isWaving && !wasWaving ? 1 : 0;
                wasWaving = isWaving;
            }
        }
    }
}
