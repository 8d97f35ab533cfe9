# The harbour's notice board: a sunken field in a wooden frame, and the nail that holds a quest.
picture('frames/notice_board', 160, 160, fold(plate(3, 3, 154, 154, 30), 'wood', depth=.16),
    fold(plate(24, 22, 112, 108, 16), ('#3F1E14', '#5A2C1C', '#8B4B27', '#6E3820'), top='deep', depth=.1, outline=4))
icon('progress/nail', fold(ngon(64, 64, 52, 6, 30), 'slate', outline=16, shine=True))
