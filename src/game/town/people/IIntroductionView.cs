namespace OSTREL.Town;

/// <summary>A letter of introduction, wherever the player may send it.</summary>
interface IIntroductionView
{
    Listenable<Unit> OnIntroduce { get; }
    Listenable<Unit> OnFirst { get; }
    Listenable<Unit> OnSecond { get; }

    void Show(IntroductionLook look);
}
