/*
 * Carries out buttons that act on all characters below the scene root. Wander and Outline look at
 * the whole group first, so that everyone ends up in the same state. Name lends marks from a pool
 * to the people, or sends the shown ones back.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game.Sandbox.World;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>What the people of the level can do besides being led.</summary>
public sealed class UIPeopleParams : UICommonParamsHandler
{
    private static readonly Vector3 OverTheHat = new(0, 1.9f, 0);

    /// <summary>Where the names over their heads come from.</summary>
    public BasePoolHandler Names { get; set; } = null!;

    /// <summary>
    /// Searched again on each use, so people who came or went are accounted for.
    /// </summary>
    private List<NPCCharacter> People => Host.Root.AllBelow<NPCCharacter>();

    public void Wander()
    {
        // If only one of five wanders, all five stop; they start only when none does.
        bool wander = !People.Exists(static p => p.IsWandering);
        foreach (var person in People)
            person.Wander(wander);
    }

    public void Outline()
    {
        bool outline = !People.Exists(static p => p.CharacterMaterialParams.HasOutline);
        foreach (var person in People)
            if (outline)
                person.CharacterMaterialParams.Set_Outline();
            else
                person.CharacterMaterialParams.Remove_Outline();
    }

    public void Hit()
    {
        foreach (var person in People)
            person.ActionCustom(-100);
    }

    /// <summary>Shows them, or takes them away.</summary>
    public void Name()
    {
        var shown = Names.PoolableList.FindAll(static n => n.IsPoolStart);
        foreach (var name in shown)
            name.Pool_SleepMe();
        if (shown.Count > 0)
            return;
        foreach (var person in People)
        {
            // The pool does not grow here: with three sleeping marks and five people, the last two
            // get no name.
            if (Names.GetPoolObject() is not UIFollowTarget name)
                return;
            name.GetCurrentDataFromUILogic();
            // An existing child is used again, so showing names repeatedly does not pile up
            // objects.
            name.FollowTargetGo = person.Object.Children.FirstOrDefault(static c => c.Name == "Name")
                ?? person.Object.Add("Name", static o => o.Transform.LocalPosition = OverTheHat);
            name.Get<Label>()!.Text = person.Object.Name;
            // Marks it as in use; until then GetPoolObject could return the same one for the next
            // person.
            name.Pool_StartMe();
        }
    }
}
